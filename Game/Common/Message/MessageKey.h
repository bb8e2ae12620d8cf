// The messages of the game. Each key has one argument list, written in MessageKeys.inc, that its senders and listeners
// share; sending or listening with other types does not compile. Records travel as shared pointers, rows of tables as
// pointers (they live as long as the program), scene and window objects as handles.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Engine/Core/Value.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
class UIComponent;
class UILoader;
class UIObject;
}  // namespace Engine

namespace Game {

enum class AdPlacement : int;
enum class AdType : int;
enum class BattlePassRewardType : int;
enum class BoosterUsedLocation : int;
enum class BuffType : int;
enum class CheckinTypes : int;
enum class CurrencyType : int;
enum class DailyTaskType : int;
enum class DressUpShopSkinGroup : int;
enum class EffectType : int;
enum class GuildCenterPage : int;
enum class LevelResult : int;
enum class OperateType : int;
enum class PetPurchaseWindowOpenSource : int;
enum class PetSkillType : int;
enum class PuzzleTaskType : int;
enum class SetValueMethod : int;
enum class SideGoal : int;
enum class TaskType : int;
struct AlbumEntry;
struct CommonRewardWindowData;
struct CurrencySpentReason;
struct DUTaskItemData;
struct DecorationTaskEntry;
struct ExchangeEntry;
struct LeaveExpenseData;
struct LevelBuffEntry;
struct LevelInfo;
struct LevelParam;
struct LevelStatistics;
struct MessageUseItem;
struct MiniMapWindowParamters;
struct PuzzleTaskItem;
struct Reward;
struct SeasonPassReward;
struct ShopEntry;
struct SkinEntry;
struct TeamEmblem;
struct TeamProfile;
struct UpgradableEntityEntry;
class BoostItem;
class CommonRewardTip;
class CompCommodity;
class CurrencyHudItem;
class CustomerEntity;
class DUTaskLikesButton;
class DecorationItemBase;
class Expense;
class IUIView;
class MenuActivityScore;
class ProductHolder;
class PropsItemComp;
class RestaurantPKMenuSkill;
class ShortcutToolItem;
class ThePop;
class VorazDivingUICompBox;

enum class MessageKey : int {
#define MESSAGE(name, ...) name,
#define UNUSED(number) Unused##number,
#include "Game/Common/Message/MessageKeys.inc"
#undef MESSAGE
#undef UNUSED
    Count
};

std::string_view NameOf(MessageKey key);

template <class... Types>
struct ArgumentList {};

template <MessageKey Key>
struct MessageArguments;
#define MESSAGE(name, ...)                         \
    template <>                                    \
    struct MessageArguments<MessageKey::name> {    \
        using List = ArgumentList<__VA_ARGS__>;    \
    };
#define UNUSED(number)
#include "Game/Common/Message/MessageKeys.inc"
#undef MESSAGE
#undef UNUSED

}  // namespace Game
