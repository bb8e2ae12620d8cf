// The customers of a restaurant as a crowd: who comes when, where they sit, and who gets a dish that the kitchen
// offers. The least patient one is served first.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/RestaurantEntity/Base/ServeGraph.h"

namespace Game {

struct CustomerEntry;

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
    void ForceCreateCustomer(const std::vector<int>& order, float rate, int seatPosition);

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
    std::vector<int> GetAllCustomerOrdersWithDishGroup(int dishGroup) const;
    void RelieveLimit();

protected:
    void OnUpdate() override;

private:
    void SortedCustomers();
    void GenerateCustomer(Handle<CustomerSeat> seat);
    Handle<CustomerEntity> GetCustomer(bool forceNormal);  // absent when every kind is here already
    void RecycleObjCustomer(Handle<CustomerEntity> customer);

    std::vector<Handle<CustomerEntity>> _activatedCustomers;
    std::map<int, std::vector<Handle<CustomerEntity>>> _caches;
    std::map<int, std::shared_ptr<Template>> _customerPool;

    CLASS(CustomerManager, Component, InitialPosition, SeatInfo, Root, ProductManager, FlipMenu)
};

}  // namespace Game
