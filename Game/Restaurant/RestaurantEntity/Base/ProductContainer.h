// A place in the kitchen that holds at most one plate: a pan, a cutting board, a spot on the counter. It belongs to a
// device (ContainerGroup), which knows most of its settings. Here stands how a plate comes, is handed on and goes; what
// the place takes, what fingers do to it, how it looks and sounds are members with files of their own.
//
// While the content flies in, the plate knows its ingredients already but doesn't show them yet. A locked place
// (IsBeReserved) has promised its plate to a flight: nobody else may serve, fill or throw it.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Parts.h"
#include "Engine/Stage/EventBinding.h"
#include "Game/Restaurant/RestaurantEntity/Base/AbstractContainer.h"
#include "Game/Restaurant/RestaurantEntity/Base/IntakeRules.h"
#include "Game/Restaurant/RestaurantEntity/Base/PlaceLooks.h"
#include "Game/Restaurant/RestaurantEntity/Base/PlaceSounds.h"
#include "Game/Restaurant/RestaurantEntity/Base/PlaceTouch.h"
#include "Game/Restaurant/RestaurantEntity/Model/NoBurntPan.h"

namespace Game {

class ContainerGroup;
class CustomerManager;
class ProductHolder;

class ProductContainer : public AbstractContainer, public IServeSource, public IServeTarget, public ITapResponder {
public:
    // The serve graph. Where these are empty, the device's own count.
    Handle<IServeSource> _source;
    std::vector<Handle<IServeTarget>> _targets;
    int TargetsCount = 0;          // how many ingredients must lie where it serves to; 0: any number
    bool ServerAllTarget = false;  // each target gets the offer, not only the first that takes it
    int ContainerIndex = 0;        // within its device; chooses among pictures

    // It fills itself again in its turn: once all of the first are empty and the second isn't.
    bool SequentialServiceOnStartWork = false;
    std::vector<Handle<AbstractContainer>> WorkContainer;
    Handle<AbstractContainer> SequentialServicePreContainer;

    bool UseSprite = false;             // ingredients lie on the plate as pictures; nothing cooks
    bool ForceElastic = false;          // bounces although something cooks
    bool ForceActive = false;           // shown although the device's level has no use for it yet
    bool TransferDependencies = false;  // what its targets hold counts when the cooking product is chosen
    bool RespondFlashPot = false;
    Handle<SceneObject> EffectHitTrans;
    Handle<Game::NoBurntPan> NoBurntPan;

    IntakeRules Intake;
    PlaceTouch Touch;
    PlaceLooks Looks;
    PlaceSounds Sounds;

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

    std::vector<Handle<IServeTarget>> Targets() const;
    Handle<CustomerManager> Customers() const;  // none unless they are its only target
    bool ServesCustomers() const;
    Handle<IServeSource> Source() const;
    int LinkedId() const;  // the device's
    bool IsAccepting() const;
    bool IsReserved() const;
    bool IsBeReserved() const { return _isBeReserved; }
    void SetBeReserved(bool isLocked) { _isBeReserved = isLocked; }
    virtual bool IsReadyToServe() const;
    bool IsBurnt() const;
    bool IsSingleFood() const;
    int DishId() const;  // -1 without a plate, or when it is no dish

    // A plate comes.
    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    virtual bool CanAccept(Handle<IServeSource> source) { return Intake.Allow(*this, source); }
    void OnReceived(const std::vector<int>& ingredients) override;
    Handle<Game::ProductHolder> GetOrCreateProductHolder();
    void ForceReceivedDish(int dishId);
    void ForceReceivedIngredients(const std::vector<int>& ids);
    void AddIngredientItem(Handle<SceneObject> prototype);
    void AddProductItem(Handle<SceneObject> prototype);

    // It goes.
    std::vector<int> Ingredients() const override;
    std::vector<int> LinkedTargets() const override;
    int LinkedTargetsCount() const override { return TargetsCount; }
    bool Serve() override;
    Task<> TransferTo(Handle<IServeTarget> target) override;
    virtual void RemoveProduct();  // destroys the plate; the place is idle again
    virtual void TakePortion() { RemoveProduct(); }  // one guest's share has left: the plate, or a part of it

    // The place fills itself again, or lets others be filled.
    void StartWork() override;
    void Refill();
    Task<> WaitForTurn();
    Handle<IServeSource> OnRequestToServe(Handle<IServeTarget> target) override;
    // Who will fill this place; `from` is reserved when it can't store food. The caller tells the answer to Serve.
    virtual Handle<IServeSource> RequestToServe(Handle<IServeTarget> from = nullptr);
    Handle<IServeTarget> FindTargetToReserve(Handle<IServeSource> source, bool serveAll) override;
    Handle<IServeTarget> TryReserveTarget(Handle<IServeSource> source, bool serveAll);
    void ReserveTarget(Handle<IServeTarget> target);
    void RemoveReservedTarget();
    bool CheckReserved(Handle<IServeTarget> target) const override;

    bool OnSingleTapped() override { return Touch.Tap(*this); }
    bool OnDoubleTapped() override { return Touch.Throw(*this); }
    bool FireClick(bool checkServeWrong) { return Touch.TapThroughDevice(*this, checkServeWrong); }

    // The cooking product reports.
    virtual void OnEnterCooking();
    virtual void OnCooked(bool isIntoCooked);  // false: it begins to burn
    virtual void OnEnterBurnt();
    virtual void OnProductStateChanged();

    void PlayAudio();  // of its work
    void PlayElasticAnimation();
    void ShowSpeedUpEffect();
    Task<> ShowEffect(std::string address);  // at this place, for a second

protected:
    int SoundLevel() const;  // which of the sounds
    bool AreWorkContainersEmpty() const;
    bool OfferPlate();
    bool FailToServe();                   // false; a guide may tell why
    void SetFoodRunning(bool isRunning);  // false: what cooks here stands still
    void SquashPart(Handle<SceneObject> part) { Squash(part, _initScale); }

private:
    void SetVisible(bool visible);
    void ChangeIdleObj(PlaceLooks::WorkState state);
    void ShowNewFood();
    Task<> RefillInTurn(bool hasServed);

    bool _isBeReserved = false;
    Vec3 _initScale{1, 1, 1};

    CLASS(ProductContainer, AbstractContainer, _source, _targets, TargetsCount, ServerAllTarget, ContainerIndex,
          SequentialServiceOnStartWork, WorkContainer, SequentialServicePreContainer, UseSprite, ForceElastic,
          ForceActive, TransferDependencies, RespondFlashPot, EffectHitTrans, NoBurntPan, OnReplenishResponse,
          ProductStateChangedResponse, CookedResponse, DiscardResponse, ReservedResponse, ReserveRemovedResponse,
          SuccessfulServeResponse, FailServeResponse, EmptyServeResponse)
    PARTS_AND_OPERATIONS(ProductContainer, (Intake, Touch, Looks, Sounds), StartWork, RemoveProduct,
                         RemoveReservedTarget, PlayElasticAnimation, PlayAudio, AddIngredientItem, AddProductItem)
};

}  // namespace Game
