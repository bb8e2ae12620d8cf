// A kitchen device: its places, the settings they share, and what the player's upgrades make of it. Others serve to it
// and ask it as one; it chooses the place.
#pragma once

#include <vector>

#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

namespace Game {

class ContainerGroup : public AbstractContainer, public IServeTarget, public IServeSource, public ITapResponder {
public:
    // The device's row, and other rows where it takes a part of its numbers from them.
    int _linkedId = 0;
    bool _enableLinkedIdForCookerNum = false;
    int _linkedIdForCookerNum = 0;
    bool _enableLinkedIdForCookerTime = false;
    int _linkedIdForCookerTime = 0;
    bool _enableLinkedIdForOverCookTime = false;
    int _linkedIdForOverCookTime = 0;
    bool _enableLinkedIdForUnLock = false;
    int _linkedIdForUnLock = 0;
    float _fixWorkTime = -1;  // seconds; -1: as its row says

    bool _tapToFill = false, _autoFill = false, _autoServe = false, _serveAll = false, _noStorage = false;

    std::vector<Handle<ProductContainer>> ProductContainers;
    std::vector<Handle<ProductContainer>> ProductContainersServiceSequence;  // the same ones in another order
    std::vector<Handle<IServeTarget>> _target;
    Handle<IServeSource> _source;
    std::vector<int> _linkedTargets;
    std::vector<std::vector<int>> _acceptIngredients;  // in which order ingredients may come; none: by their steps
    std::vector<int> _linkedSource;                    // a tap serves only a place that holds them
    bool LinkedSourceFullMatch = false;
    int _linkedSourceNum = 0;
    int TargetsCount = 0;
    bool NonEmptyContainerFirst = false;  // these two concern devices that its places serve to
    bool OnlyEmptyContainer = false;
    bool TapOnEach = false;
    bool TapAnimation = false;
    bool _onlyFristPosServe = false;

    // What Init made of the player's upgrades.
    float CookTime = 0;    // seconds
    int OverCookTime = 0;  // seconds until it is burnt; 0: it never burns
    int ContainerNum = 0;

    virtual void Init();
    virtual void InitializeProductContainers();

    int LinkedId() const { return _linkedId; }
    int LinkedIdForCookerNum() const { return _enableLinkedIdForCookerNum ? _linkedIdForCookerNum : _linkedId; }
    int LinkedIdForCookerTime() const { return _enableLinkedIdForCookerTime ? _linkedIdForCookerTime : _linkedId; }
    int LinkedIdForOverCookTime() const {
        return _enableLinkedIdForOverCookTime ? _linkedIdForOverCookTime : _linkedId;
    }
    int LinkedIdForUnLock() const { return _enableLinkedIdForUnLock ? _linkedIdForUnLock : _linkedId; }

    bool TapToFill() const override { return _tapToFill; }
    bool AutoServe() const override { return _autoServe; }
    bool AutoFill() const override { return _autoFill; }
    bool ServeAll() const override { return _serveAll; }
    bool NoStorage() const override { return _noStorage; }
    bool IsEmpty() const override;
    bool IsFull() const;  // none of the places that are shown is empty
    int ProductContainerEmptyCount() const;

    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    Handle<IServeTarget> FindTargetToReserve(Handle<IServeSource> source, bool serveAll) override;
    Handle<IServeSource> OnRequestToServe(Handle<IServeTarget> target) override;
    bool CheckReserved(Handle<IServeTarget> target) const override;
    std::vector<int> Ingredients() const override { return {}; }
    std::vector<int> LinkedTargets() const override { return _linkedTargets; }
    int LinkedTargetsCount() const override { return TargetsCount; }
    // Its places do these; asking the device fails.
    bool Serve() override;
    Task<> TransferTo(Handle<IServeTarget> target) override;
    void OnReceived(const std::vector<int>& ingredients) override;

    bool OnSingleTapped() override;
    bool OnDoubleTapped() override;
    void PlayElasticAnimation();

private:
    void ResetServeSequence();
    std::vector<Handle<ProductContainer>> Places(bool empty) const;
    std::vector<Handle<ProductContainer>> FilledPlacesFirst() const;
    Handle<ProductContainer> FindBestForOrders(const std::vector<int>& incoming) const;
    bool OfferToAll(Handle<IServeSource> source, bool serveAll, bool onlyFirstPosition);
    void ExplainRefusal(const IServeSource& source) const;

    Vec3 _initScale{1, 1, 1};

    CLASS(ContainerGroup, AbstractContainer, _linkedId, _enableLinkedIdForCookerNum, _linkedIdForCookerNum,
          _enableLinkedIdForCookerTime, _linkedIdForCookerTime, _enableLinkedIdForOverCookTime,
          _linkedIdForOverCookTime, _enableLinkedIdForUnLock, _linkedIdForUnLock, _fixWorkTime, _tapToFill, _autoFill,
          _autoServe, _serveAll, _noStorage, ProductContainers, ProductContainersServiceSequence, _target, _source,
          _linkedTargets, _acceptIngredients, _linkedSource, LinkedSourceFullMatch, _linkedSourceNum, TargetsCount,
          NonEmptyContainerFirst, OnlyEmptyContainer, TapOnEach, TapAnimation, _onlyFristPosServe)
    OPERATIONS(ContainerGroup, PlayElasticAnimation)
};

}  // namespace Game
