#include "model/squad/OrganizationModel.h"

#include "api/Deck.h"
#include "api/EventNurture.h"
#include "api/MatchSpNational.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Views.h"
#include "engine/Log.h"
#include "model/ReplyModel.h"
#include "model/ext/Assistant.h"
#include "model/squad/DisplayModes.h"
#include "model/squad/OrganizationCondition.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"

namespace Palvo {

using namespace HttpRequest;
using Scenes::Shared::Match::SceneMode;

namespace {

constexpr struct {
    std::string_view sceneTag;
    Ref<SSvGameGuide> TeamTopResponseBase::*guide;
} kGuides[] = {
    {"Tactics", &TeamTopResponseBase::guide_tactics},
    {"FormationCombo", &TeamTopResponseBase::guide_fcombo},
    {"Role", &TeamTopResponseBase::guide_roll},
    {"Keyman", &TeamTopResponseBase::guide_keyman},
    {"FormationComboDetail", &TeamTopResponseBase::guide_fcombo_02},
    {"PositionEdit", &TeamTopResponseBase::guide_posedit_ab},
    {"ManagerCoachChange", &TeamTopResponseBase::guide_assistant},
    {"UniformNumberEditTop", &TeamTopResponseBase::guide_uniform},
    {"Organization.AutoAssignDialog", &TeamTopResponseBase::guide_combo_order_auto_02},
    {"OrganizationTop.BenchWindow", &TeamTopResponseBase::guide_bench_window},
    // Of these, the first one that the reply has is played.
    {"OrganizationTop", &TeamTopResponseBase::guide_top},
    {"OrganizationTop", &TeamTopResponseBase::guide_grow_buff},
    {"OrganizationTop", &TeamTopResponseBase::guide_grow_skill},
    {"OrganizationTop", &TeamTopResponseBase::guide_grow_awake},
    {"OrganizationTop", &TeamTopResponseBase::guide_fcombo_01},
    {"OrganizationTop", &TeamTopResponseBase::guide_combo_hc_set},
    {"OrganizationTop", &TeamTopResponseBase::guide_combo_order_auto},
};

// Replaces the item that has the same value in the field `key`, or adds the new item at the end.
template <class T, class Key>
void put(Array<Ref<T>>& items, const Ref<T>& item, Key T::*key) {
    auto* former = items.find([&](auto& one) { return (*one).*key == (*item).*key; });
    if (former) *former = item;
    else items.add(item);
}

// The team that a reply brings. Some replies call the deck deck_data, and some have no list of decks.
Ref<TeamTopResponseBase> teamIn(const OrganizationModel::Reply& reply) {
    auto team = ReplyAs<TeamTopResponseBase>(reply);
    if (!team->deck) team->deck = team->deck_data;
    if (!team->deck_list && team->deck) team->deck_list = {team->deck};
    return team;
}

// Fills in what a newly loaded team lacks but tells elsewhere. A reply to a change stays as it is: what it lacks hasn't changed.
void complete(TeamTopResponseBase& team) {
    if (!team.guide_top) team.guide_top = team.guide;
    if (!team.deck) return;
    if (!team.active_deck_idx) team.active_deck_idx = team.deck->deck_idx;
    if (team.all_player_detail_list) return;
    for (auto& card : team.bench_player_detail_list) put(team.all_player_detail_list, card, &SSvPlayerDetail::uniq_id);
    for (auto& card : team.deck->player_detail_list) put(team.all_player_detail_list, card, &SSvPlayerDetail::uniq_id);
}

// A team of others and a national team wear kits of their own.
bool wearsClubKit(OrganizationModel::DisplayMode mode) {
    using enum OrganizationModel::DisplayMode;
    return !Scenes::OrganizationTop::IsIntlcMode(mode) && mode != PvPRoomResult && mode != StarChallenge_National &&
           mode != StarChallenge_National_MatchPlayer;
}

}  // namespace

OrganizationModel::OrganizationModel(const Reply& reply, DisplayMode mode) { UpdateModel(reply, mode); }

void OrganizationModel::UpdateModel(const Reply& reply, DisplayMode mode) {
    if (!reply) return;
    auto team = teamIn(reply);
    mDisplayMode = mode;
    if (!team->uniform) logWarning("need uniform data");
    mUniformSettingGroup = UniformSettingGroup(team->uniform);
    OrganizationCondition::Set(team->condition_list);
    if (IsOpponent(mode)) {
        EnemyData = team;
        return;
    }

    complete(*team);
    m_newUid_read_dict = {};
    for (int64_t uid : team->new_player_u_ids) m_newUid_read_dict[uid] = false;
    Data = team;
    New<OrganizationTempDeckData>(Data->deck_list, Data->all_player_detail_list);  // makes itself the Instance()

    auto changes = ReplyAs<SSvGameChanges>(reply);  // a copy, so that the reply itself keeps its uniform
    if (!wearsClubKit(mode)) changes->uniform = nullptr;
    ApplyReply(*changes);
}

void OrganizationModel::SetResponse(const Reply& reply) {
    if (!WorkingDeck()) return;  // this also makes the working decks anew if they have been dropped
    auto& decks = OrganizationTempDeckData::Instance();
    auto news = teamIn(reply);

    for (auto& deck : news->deck_list) put(Data->deck_list, deck, &SSvTeamDeckData::deck_idx);
    if (DeckOf(Data->deck_list, news->active_deck_idx)) Data->active_deck_idx = news->active_deck_idx;
    else if (news->active_deck_idx) logWarning("the server activates deck ", news->active_deck_idx, ", which there isn't");
    if (news->all_player_detail_list) Data->all_player_detail_list = news->all_player_detail_list;
    for (auto& card : news->player_detail_list) put(Data->all_player_detail_list, card, &SSvPlayerDetail::uniq_id);

    decks->UpdateDeck(news->deck_list, Data->all_player_detail_list);
    OrganizationCondition::Update(news->condition_list);

    if (news->item_list) Data->item_list = news->item_list;
    if (news->preset_list) Data->preset_list = news->preset_list;
    if (news->country) Data->country = news->country;
    if (news->resource) {  // a reply brings the coins only together with this
        Data->kld_coin = news->kld_coin;
        Data->zizav_coin = news->zizav_coin;
    }

    // Of all changes of a team, only this one costs money. The whole game then shows what is left.
    if (reply.as<MatchSpNational::MatchSpNationalTeamAwakeResponse>()) ApplyReply(*reply);
    NotifyObservers();
}

bool OrganizationModel::IsOpponent(DisplayMode mode) { return RulesOf(mode).has(Scenes::OrganizationTop::Opponent); }
bool OrganizationModel::IsStarChanllengeDispMode() const { return IsStarChallengeMode(mDisplayMode, mSceneMode); }

OrganizationModel::Deck OrganizationModel::ActiveDeck() const {
    return Data ? DeckOf(Data->deck_list, Data->active_deck_idx) : nullptr;
}

OrganizationModel::Deck OrganizationModel::activeDeck_includingOpponentScenes() const {
    if (!IsOpponent(mDisplayMode)) return ActiveDeck();
    return EnemyData ? EnemyData->deck : nullptr;
}

Ref<TempDeck> OrganizationModel::WorkingDeck() const {
    if (!Data) return nullptr;
    // The working decks are dropped when the user goes on to another part of the game, and another model replaces them with its
    // own. When the back key leads him here again, they are made anew.
    auto& decks = OrganizationTempDeckData::Instance();
    auto deck = decks ? decks->GetTempDeck(Data->active_deck_idx) : nullptr;
    if (deck && deck->ssvDeck == ActiveDeck()) return deck;
    OrganizationCondition::Set(Data->condition_list);
    return New<OrganizationTempDeckData>(Data->deck_list, Data->all_player_detail_list)->GetTempDeck(Data->active_deck_idx);
}

Array<OrganizationModel::Card> OrganizationModel::ShownCards() const {
    if (auto working = WorkingDeck()) return working->GetPlayerDetailList().where([](auto& card) { return !card->is_empty; });
    auto deck = activeDeck_includingOpponentScenes();
    return deck ? deck->player_detail_list : Array<Card>(0);
}

OrganizationModel::Card OrganizationModel::GetDetailData(int64_t uid) const {
    auto deck = WorkingDeck();
    if (!deck) return nullptr;
    if (auto card = deck->GetPlayerDetail(uid)) return card;

    auto& squad = OrganizationTempDeckData::Instance()->GetAllPlayerDetail();
    auto* card = squad.find([&](auto& one) { return one->uniq_id == uid; });
    constexpr int kReserve = 0;  // the place of all who aren't in the deck
    return card ? deck->CardAt(kReserve, *card) : nullptr;
}

int OrganizationModel::ReserveCount() const { return Data->all_player_detail_list.size() - ActiveDeck()->player_uid_list.size(); }
int OrganizationModel::PosCoin(bool isZIzavPlayer) const { return isZIzavPlayer ? Data->zizav_coin : Data->kld_coin; }

std::optional<int> OrganizationModel::GetScModeActPt(const Card& card) const {
    if (!Data) return {};
    auto* left = Data->pl_remain_match_list.find([&](auto& one) { return one->uid == card->uniq_id; });
    return left ? std::optional((*left)->num) : std::nullopt;
}

Ref<SSvGameGuide> OrganizationModel::GetGameGuide(std::string_view sceneTag) const {
    for (auto& row : kGuides)
        if (Data && row.sceneTag == sceneTag && (*Data).*row.guide) return (*Data).*row.guide;
    return nullptr;
}

bool OrganizationModel::HasGameGuide(std::string_view sceneTag) const {
    auto guide = GetGameGuide(sceneTag);
    return guide && guide->skit;
}

void OrganizationModel::ClearGameGuide(std::string_view sceneTag) {
    for (auto& row : kGuides)
        if (Data && row.sceneTag == sceneTag) (*Data).*row.guide = nullptr;
}

}  // namespace Palvo
