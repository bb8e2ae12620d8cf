// A place in the kitchen that holds at most one plate: a pan, a cutting board, a spot on the counter. It belongs to a
// device (ContainerGroup), which knows most of its settings.
//
// While the content flies in, the plate knows its ingredients already but doesn't show them yet. A locked place
// (IsBeReserved) has promised its plate to a flight: nobody else may serve, fill or throw it.
#pragma once

#include <string>
#include <vector>

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/EventBinding.h"
#include "Game/Audio/SEManager.h"
#include "Game/Restaurant/RestaurantEntity/Base/AbstractContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/NoBurntPan.h"

namespace Game {

class ContainerGroup;
class CustomerEntity;
class ProductHolder;

class ProductContainer : public AbstractContainer, public IServeSource, public IServeTarget, public ITapResponder {
public:
    ENUM_IN_CLASS(WorkState, Idle, Work, Cooked, Burning, Burn)

    // The serve graph. Where these are empty, the device's own count.
    Handle<IServeSource> _source;
    std::vector<Handle<IServeTarget>> _targets;
    int ContainerIndex = 0;                                   // within its device; chooses among pictures
    std::vector<Handle<AbstractContainer>> WorkContainer;     // all empty before a refill in sequence
    Handle<AbstractContainer> SequentialServicePreContainer;  // not empty before it
    bool SequentialServiceOnStartWork = false;
    bool ServerAllTarget = false;  // each target gets the offer, not only the first that takes it

    // When it takes what is offered.
    bool ServiceTargetSingleAssociation = false;  // one of its targets has room
    bool ServiceTargetEmptyAssociation = false;   // one of its targets holds something
    bool CanServeAssociation = false;             // somebody further on would take the food
    bool ServeTargetAssociation = false;          // all of its targets would
    Handle<ProductContainer> MutexTarget;         // only one of the two holds food
    bool NeedCheckMakeAnyDish = true;             // the food can still become some dish
    int TargetsCount = 0;

    // When its plate may be thrown away.
    bool SingleCanThrow = false;
    bool ThrowMustBurnt = false;
    int DiscardedIngredientCount = -1;

    // How it looks and sounds.
    bool UseSprite = false;  // ingredients lie on the plate as pictures; nothing cooks
    bool ForceElastic = false;
    bool ForceActive = false;  // shown although the device's level has no use for it yet
    bool ObjDisableNotChangeIdleObj = false;
    bool TransferDependencies = false;  // what its targets hold counts when the cooking product is chosen
    bool RespondFlashPot = false;
    std::vector<Handle<SceneObject>> RenderGOs, IdleGOs, WorkGOs, CookedObjs, BurnObjs;
    Handle<SceneObject> EffectHitTrans;
    Handle<Game::NoBurntPan> NoBurntPan;
    TapContainerSound _touchSound = TapContainerSound::None;
    DeviceCompleteSound _completeSound = DeviceCompleteSound::None;
    std::vector<DeviceWorkingSound> _workSounds;  // by the device's level
    std::vector<DeviceCookedSound> _cookedSounds;
    bool _isLoop = false;
    bool _isNotFade = false;

    EventBinding OnReplenishResponse;  // it took an offer
    EventBinding ProductStateChangedResponse, CookedResponse, DiscardResponse;
    EventBinding ReservedResponse, ReserveRemovedResponse;
    EventBinding SuccessfulServeResponse, FailServeResponse, EmptyServeResponse;

    // Its present state.
    Handle<Game::ContainerGroup> ContainerGroup;
    Handle<Game::ProductHolder> ProductHolder;  // none: it is empty
    Handle<IServeSource> ReservedSource;        // who reserved this place
    Handle<IServeTarget> ReservedTarget;        // whom it reserved

    virtual void Initialize(Handle<Game::ContainerGroup> containerGroup, bool active);

    bool TapToFill() const override;
    bool AutoServe() const override;
    bool AutoFill() const override;
    bool ServeAll() const override;
    bool NoStorage() const override;
    bool IsEmpty() const override { return !ProductHolder; }
    void StartWork() override;

    std::vector<Handle<IServeTarget>> Targets() const;
    Handle<IServeSource> Source() const;
    int LinkedId() const;  // the device's
    int SoundsIndex() const;
    bool IsAccepting() const;
    bool IsReserved() const;
    bool IsBeReserved() const { return _isBeReserved; }
    bool IsReadyToServe() const;
    bool IsBurnt() const;
    bool IsSingleFood() const;
    int DishId() const;            // -1 without a plate, or when it is no dish
    bool ServesCustomers() const;  // the customers are its only target

    std::vector<int> Ingredients() const override;
    std::vector<int> LinkedTargets() const override;
    int LinkedTargetsCount() const override { return TargetsCount; }
    bool Serve() override;
    Task<> TransferTo(Handle<IServeTarget> target) override;
    Handle<IServeSource> OnRequestToServe(Handle<IServeTarget> target) override;
    bool CheckReserved(Handle<IServeTarget> target) const override;
    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    Handle<IServeTarget> FindTargetToReserve(Handle<IServeSource> source, bool serveAll) override;
    void OnReceived(const std::vector<int>& ingredients) override;

    virtual bool CanAccept(Handle<IServeSource> source);
    // Who will fill this place; `from` is reserved when it can't store food. The caller tells the answer to Serve.
    virtual Handle<IServeSource> RequestToServe(Handle<IServeTarget> from = nullptr);
    Handle<IServeTarget> TryReserveTarget(Handle<IServeSource> source, bool serveAll);
    void ReserveTarget(Handle<IServeTarget> target);
    void RemoveReservedTarget();
    virtual void RemoveProduct();  // destroys the plate; the place is idle again
    Handle<Game::ProductHolder> GetOrCreateProductHolder();
    void ForceReceivedDish(int dishId);
    void ForceReceivedIngredients(const std::vector<int>& ids);

    bool OnSingleTapped() override;
    bool OnDoubleTapped() override;
    bool FireClick(bool checkServeWrong);  // a tap that came through the device
    bool TryServe(bool checkServeWrong);
    bool CheckCanThrow() const;
    bool CheckServeWrongDish();  // true when a warning is on its way

    // The cooking product reports.
    virtual void OnEnterCooking();
    virtual void OnCooked(bool isIntoCooked);  // false: it begins to burn
    virtual void OnEnterBurnt();
    virtual void OnProductStateChanged();

    void PlayAudio();
    void PlayElasticAnimation();
    void PlayElasticAnimationOf(Handle<SceneObject> part);
    void ShowSpeedUpEffect();
    void AddIngredientItem(Handle<SceneObject> prototype);
    void AddProductItem(Handle<SceneObject> prototype);

protected:
    // Once the containers before it are ready, it fills itself again.
    Task<> WaitServe();
    bool AreWorkContainersEmpty() const;
    void Refill();
    bool HasRoomInTargets() const;
    bool OfferPlate();
    bool FailToServe();  // false; a guide may tell why
    void ChangeIdleObj(WorkState state);
    void SetFoodRunning(bool isRunning);  // false: what cooks here stands still

private:
    class PlateLock;

    void SetVisible(bool visible);
    void RegisterMessages();
    bool CanAcceptIngredients(const IServeSource& source) const;
    bool CheckLinkedIngredients(const std::vector<int>& ids, bool fullMatch) const;
    bool CanMakeUpAnyDish(const std::vector<int>& incoming) const;
    bool CanAcceptIngredientsWithOrderedIngredients(const std::vector<int>& incoming) const;
    bool CanAcceptIngredientsWithIngredientStep(const std::vector<int>& incoming) const;
    Task<> WaitForTurn();
    Task<> StartInSequence();
    void WarnOfWrongDish();
    Task<> ShowEffect(std::string address);  // at this place, for a second

    // The plate leaves without a tap: a booster serves it, a close call saves a customer, or it is stolen.
    bool CanBeTaken() const;
    void CheckAutoServe();
    void CheckCloseCall();
    void MagicThief(Handle<CustomerEntity> thief);
    void TriggerTornadoSkill();
    Task<> ServeCloseCall();
    Task<> LoseProduct();
    Task<> ShowSmoke(Vec3 place);

    bool _isBeReserved = false;
    bool _isListening = false;
    Vec3 _initScale{1, 1, 1};
    SoundLoop _sound;  // of the work, or of food that is done
    Tween _wrongDishTweener;

    CLASS(ProductContainer, AbstractContainer, _source, _targets, ContainerIndex, WorkContainer,
          SequentialServicePreContainer, SequentialServiceOnStartWork, ServerAllTarget, ServiceTargetSingleAssociation,
          ServiceTargetEmptyAssociation, CanServeAssociation, ServeTargetAssociation, MutexTarget, NeedCheckMakeAnyDish,
          TargetsCount, SingleCanThrow, ThrowMustBurnt, DiscardedIngredientCount, UseSprite, ForceElastic, ForceActive,
          ObjDisableNotChangeIdleObj, TransferDependencies, RespondFlashPot, RenderGOs, IdleGOs, WorkGOs, CookedObjs,
          BurnObjs, EffectHitTrans, NoBurntPan, _touchSound, _completeSound, _workSounds, _cookedSounds, _isLoop,
          _isNotFade, OnReplenishResponse, ProductStateChangedResponse, CookedResponse, DiscardResponse,
          ReservedResponse, ReserveRemovedResponse, SuccessfulServeResponse, FailServeResponse, EmptyServeResponse)
    OPERATIONS(ProductContainer, StartWork, RemoveProduct, RemoveReservedTarget, PlayElasticAnimation, PlayAudio,
               AddIngredientItem, AddProductItem)
};

}  // namespace Game
