// The customers of a restaurant as a crowd: who comes when, where they sit, and who gets a dish that the kitchen
// offers. The least patient one is served first.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Customer/GuestLooks.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/RestaurantEntity/Base/ServeGraph.h"

namespace Game {

class CustomerManager : public Component, public IServeTarget {
public:
    std::vector<Vec2> InitialPosition;  // the two doors, in the customers' local space
    CustomerSeatInfo SeatInfo;
    Handle<SceneObject> Root;  // where customers walk
    Handle<Game::ProductManager> ProductManager;
    bool FlipMenu = false;

    bool IsInitialized = false;

    Task<> Initialize();  // loads the kinds of customers of this level
    void StartCreateCustomer();
    void WalkOffAllCustomer();
    void DisableSeat(int index) { SeatInfo.DisableSeat(index); }
    // For the tutorial: it sits at once. No order: its own; rate: of its patience, -1 leaves it; position: -1 is any.
    void ForceCreateCustomer(const std::vector<int>& order, float rate, int seatPosition, int customerId = 0);

    // Offers of the kitchen. The other two of a serve target make no sense here and fail.
    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    Handle<IServeTarget> FindTargetToReserve(Handle<IServeSource> source, bool serveAll) override;
    void OnReceived(const std::vector<int>&) override {}

    struct Reservation {
        Handle<CustomerEntity> Customer;
        OrderRef Order;
        explicit operator bool() const { return Customer && Order; }
    };
    // The customer who waits for what the place has ready; the dish is reserved from now on.
    Reservation FindTargetToReserve(Handle<IServeSource> source);
    Reservation FindLessSpecificMoodTargetToReserve(Handle<IServeSource> source, float moodRate);

    // Who is there. The lists are in the order of serving, unless their name says All.
    const std::vector<Handle<CustomerEntity>>& ActivatedCustomers() const { return _activatedCustomers; }
    bool HaveWaitingCustomer() { return static_cast<bool>(GetWaitingCustomer()); }
    Handle<CustomerEntity> GetWaitingCustomer();
    std::vector<Handle<CustomerEntity>> GetWaitingCustomers();
    Handle<CustomerEntity> GetCanCompleteCustomer();
    Handle<CustomerEntity> GetCanCompleteCustomer(int customerId);
    Handle<CustomerEntity> GetOtherCanCompleteCustomer(int customerId);
    std::vector<Handle<CustomerEntity>> GetCanCompleteCustomers();
    std::vector<Handle<CustomerEntity>> GetAllCanCompleteCustomer() const;
    std::vector<Handle<CustomerEntity>> GetCanRoleCustomer();
    Handle<CustomerEntity> GetCanRecoverOrderCustomer() const;  // the least patient one, if possible with an own order
    Handle<CustomerEntity> GetIncreaseTipCustomer() const;      // the most patient one that no pet has treated yet
    std::vector<int> GetAllCustomerOrdersWithDishGroup(int dishGroup) const;
    void RelieveLimit();

protected:
    void OnUpdate() override;

private:
    struct Kind {  // of special customers
        int Id;
        int Weight;
    };

    std::vector<int> GetCustomerIds() const;
    Task<> InitCustomerPool();
    void RegisterMessages();
    void UpdatePresentStatus(bool canCome) { _isCanPresentCustomer = canCome; }

    void HurryNextCustomer();
    void TryCreateCustomer();
    bool IsCanCreateCustomer() const;
    bool GenerateCustomer(Handle<CustomerSeat> seat);                      // false: nobody is left to come
    Handle<CustomerEntity> GetCustomer(bool forceNormal, int wished = 0);  // absent when every kind is here already
    bool CheckCreateSpecialCustomer() const;
    std::optional<int> GetCustomerId(int wished);  // anybody unless that one is free
    std::optional<int> GetSpecialCustomerId();
    Handle<CustomerEntity> CreateCustomer(int id);
    void Welcome(Handle<CustomerEntity> customer, CustomerArrival arrival);
    void RecycleObjCustomer(Handle<CustomerEntity> customer);

    void SortedCustomers();
    void SortByMood();
    template <class Test>
    std::vector<Handle<CustomerEntity>> Those(Test test) const;
    Handle<SceneObject> PayForTheOrder(Handle<ProductHolder> plate);
    Reservation Reserve(Handle<IServeSource> source, float moodRate);

    void RecoverCustomerByProp(Handle<SceneObject> button, bool isAll, int boosterId);
    void RecoverCustomer(Vec3 from, bool isAll);
    void RecoverOrder(Handle<SceneObject> button, int boosterId);
    void UniversalFood(Handle<SceneObject> button, int boosterId);
    void WolfScream(Handle<CustomerEntity> werewolf);
    void TriggerDemonSkill(float hearts);
    void ForceSettlement();

    std::shared_ptr<LevelInfo> _levelInfo;
    GuestLooks _looks;
    std::vector<Handle<CustomerEntity>> _activatedCustomers;
    std::map<int, std::vector<Handle<CustomerEntity>>> _caches;  // who has gone and may come again
    std::map<int, std::shared_ptr<Template>> _customerPool;
    std::vector<int> _customersInQueue;   // normal kinds that aren't here
    std::vector<Kind> _specialCustomers;  // in a special level all of them, else those that aren't here
    bool _isSpecialLevel = false;         // it says itself who comes, and no seat stays free
    bool _isCanPresentCustomer = false;
    float _lastCustomerGenerateTime = 0;  // when the next one is due, on the level's clock

    CLASS(CustomerManager, Component, InitialPosition, SeatInfo, Root, ProductManager, FlipMenu)
};

}  // namespace Game
