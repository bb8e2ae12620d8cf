#include "Game/Guild/Center/CompGuildMemberList.h"

#include <algorithm>

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/DeviceUtility.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/RoleLoader.h"
#include "Game/DressUp/SkinResourceHelper.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/Find/PlayerInfoWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"

namespace Game {

UI_CLASS(CompGuildMember);
UI_CLASS(CompGuildMemberList);

static constexpr float RoleScale = 44;

// A card

void CompGuildMember::Constructed() {
    UIButton::Constructed();
    _nameEdge = Need<UIText>("MemberNameText")->Edge();
}

void CompGuildMember::Initialize(std::shared_ptr<TeamMemberProfile> member, int index, const std::string& leaderId) {
    _member = std::move(member);
    const bool isSelf = _member->UserId == LoginUtils::GetBackendId();
    const std::string self = isSelf ? "True" : "False";
    Need("RankBottom")->SetIcon(Format("ui://GuildWindowPackage/table_{0}", std::clamp(index, 0, 3)));
    Need("IsLeader")->SetVisible(_member->UserId == leaderId);
    Need("MemberNameBG")->SetIcon("ui://GuildWindowPackage/name_bg_" + self);
    Need("RankValueBG")->SetIcon("ui://GuildWindowPackage/panel_" + self);
    GTextFieldProfile plain;
    static_cast<UITextEdge&>(plain) = _nameEdge;
    TextFieldUitls::CheckSetPlayerGoldName(Need<UIText>("MemberNameText"), _member.get(), plain);
    ShowPresence(isSelf);
    RefreshQuality();
    OnClick.Set(this, [this] {
        Windows()
            .Open<PlayerInfoWindow>({.RoleInfo = _member, .ShowKitOutBtn = GuildManager::Instance().IsLeaderInGuild()})
            .Detach();
    });
}

void CompGuildMember::ShowPresence(bool isSelf) {
    const bool isHere = isSelf || _member->Online;
    Need("HasConnect")->SetGreyed(!isHere);
    const int64_t away = TimeKit::GetServerUnixTime() - _member->LastOnlineTime;
    constexpr int64_t Hour = 3600, Day = 24 * Hour;
    Need("PresenceText")
        ->SetText(isHere                         ? StringUtils::GetLocalizedString("GUILD_MEMBER_HERE")
                  : _member->LastOnlineTime <= 0 ? ""
                  : away < Hour                  ? StringUtils::GetLocalizedString("GUILD_MEMBER_JUST_LEFT")
                  : away < Day ? StringUtils::GetLocalizedString("GUILD_MEMBER_HOURS_AGO", away / Hour)
                               : StringUtils::GetLocalizedString("GUILD_MEMBER_DAYS_AGO", away / Day));
}

// The rarest thing that she wears lights her up.
void CompGuildMember::RefreshQuality() {
    int rarest = 0;
    for (const ClothingItem& item : _member->DressUps)
        if (const ClothingEntry* row = item.QueryEntry()) rarest = std::max(rarest, static_cast<int>(row->Rarity));
    SelectPage("QualityLight", rarest + 1);
}

void CompGuildMember::SetRankInfo(int score, MemberSortType type) {
    Need("RankIconLoader")->SetIcon(MemberSortIcon(type));
    Need("RankValue")->SetText(std::to_string(score));
}

std::string MemberSortIcon(MemberSortType type) {
    if (type != MemberSortType::RankByEvent) return "ui://GuildWindowPackage/ico_" + EnumName(type);
    return "ui://CommonResIconPackage/icon_1101700_" + EnumName(Profile<GuildTournamentProfile>()->EventGoal());
}

// The list

int CompGuildMemberList::GetScoreByRankType(const TeamMemberProfile& member, MemberSortType type) {
    switch (type) {
        case MemberSortType::RankByEvent: {
            const auto& guild = GuildManager::Instance().GuildMainCache;
            if (!guild) return 0;
            auto score = std::ranges::find(guild->TeamMemberLeagueScores, member.UserId, &TeamMemberScore::UserId);
            return score == guild->TeamMemberLeagueScores.end() ? 0 : score->Score;
        }
        case MemberSortType::RankByActive: return member.Activity;
        case MemberSortType::RankByLevel: return member.Levels;
        case MemberSortType::RankByHelp: return member.Helps;
        case MemberSortType::RankByLike: return member.Likes;
        default: return 0;
    }
}

void CompGuildMemberList::Constructed() {
    _list = Need<UIList>("MemberList");
    _list->SetRenderer([this](int index, const Handle<UIObject>& card) { ShowCard(index, card); });
    _list->MakeVirtual();
    _list->Scroll()->OnScrollEnd.Add(this, [this] { RefreshRole(); });
}

void CompGuildMemberList::Initialize(std::shared_ptr<TeamProfile> guild, Members members) {
    _guild = std::move(guild);
    _members = std::move(members);
    _figures.clear();
    _sortType = MemberSortType::None;
}

void CompGuildMemberList::MemberReSortBy(MemberSortType type, bool force) {
    if (type == _sortType && !force) return;
    _sortType = type;
    _list->Scroll()->StopDrag();
    _list->SetCount(0);
    std::ranges::stable_sort(_members, std::greater(),
                             [type](const auto& member) { return GetScoreByRankType(*member, type); });
    _list->Scroll()->SetPosition({});
    _list->SetCount(static_cast<int>(_members.size()));
}

void CompGuildMemberList::ShowCard(int index, const Handle<UIObject>& object) {
    auto card = object.As<CompGuildMember>();
    if (!card || index >= static_cast<int>(_members.size())) return;
    const auto& member = _members[static_cast<size_t>(index)];
    card->Initialize(member, index, _guild->OwnerId);
    card->SetRankInfo(GetScoreByRankType(*member, _sortType), _sortType);
    auto figures = std::make_shared<Figures>(Figures{.Index = index, .Card = card});
    _figures[card.Life()] = figures;
    MakePlaces(card, figures).Detach();
}

Task<> CompGuildMemberList::MakePlaces(Handle<CompGuildMember> card, std::shared_ptr<Figures> figures) {
    Handle<UIHolder> heroine = new UIHolder, pet = new UIHolder;
    card->Need<UIGraph>("RoleHolder")->SetContent(heroine);  // whoever stood there goes
    card->Need<UIGraph>("PetHolder")->SetContent(pet);
    ++_placesOnTheirWay;
    auto heroineComes = RoleLoaderHelper::CreateRoleLoader({.Scale = RoleScale, .Parent = heroine});
    auto petComes = RoleLoaderHelper::CreateRoleLoader({.Scale = RoleScale, .Parent = pet});
    figures->Heroine = co_await heroineComes;
    figures->Pet = co_await petComes;
    if (figures->Heroine && !figures->IsHeroineLoaded) figures->Heroine->ShowLoadingAnimation(false);
    if (--_placesOnTheirWay == 0) RefreshRole();
}

std::vector<std::shared_ptr<CompGuildMemberList::Figures>> CompGuildMemberList::FiguresInOrder() const {
    std::vector<std::shared_ptr<Figures>> all;
    for (const auto& [card, figures] : _figures) all.push_back(figures);
    std::ranges::sort(all, {}, &Figures::Index);
    return all;
}

// A newer pass, a closed page or a finger that scrolls ends it after the figure that is on its way.
Task<> CompGuildMemberList::LoadFigures() {
    const int pass = ++_pass;
    auto isOver = [this, pass] { return pass != _pass || _isClosed || _list->Scroll()->IsMoving(); };
    co_await Frames(2);
    if (isOver() || _placesOnTheirWay > 0) co_return;
    SkinResourceHelper::Instance().CheckUnloadUnusedAssets();
    const bool isWeak = DevicePerformanceUtil::QualityLevel == DevicePerformanceLevel::Low;
    bool hasLoaded = false;
    for (const auto& figures : FiguresInOrder()) {
        if (isOver()) co_return;
        const bool isSeen = figures->Card && figures->Card->IsOnStage();
        if (!isSeen || figures->Index >= static_cast<int>(_members.size())) continue;
        const auto member = _members[static_cast<size_t>(figures->Index)];
        if (figures->Heroine && !std::exchange(figures->IsHeroineLoaded, true)) {
            hasLoaded = true;
            RudRoleLoaderData data;
            data.UserId = member->UserId;
            data.Scale = RoleScale;
            data.UseClothingItems = member->DressUps;
            data.UseCustomizationItems = member->MakeUps;
            data.AtlasSize = isWeak ? 256 : 512;
            data.AutoUnload = false;
            co_await figures->Heroine->LoadRud(std::move(data));
            if (isOver()) co_return;
        }
        if (figures->Pet && !std::exchange(figures->IsPetLoaded, true) && member->PetId != 0) {
            PetRoleLoaderData data;
            data.UserId = member->UserId;
            data.Scale = RoleScale;
            data.PetId = member->PetId;
            data.UseClothingItems = member->PetDressUps;
            data.AtlasSize = isWeak ? 128 : 256;
            data.AutoUnload = false;
            co_await figures->Pet->LoadPet(std::move(data));
        }
    }
    if (hasLoaded) co_await SkinResourceHelper::Instance().UnloadUnusedAssets(true, 0);
}

}  // namespace Game
