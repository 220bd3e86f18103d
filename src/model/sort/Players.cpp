// How lists of players are sorted and filtered.
#include "api/EventNurture.h"
#include "api/MasterClub.h"
#include "api/MasterIds.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Scout.h"
#include "model/ClManagerData.h"
#include "model/ext/Assistant.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/sort/GetSortList.h"
#include "model/sort/Order.h"

namespace Palvo {

using namespace HttpRequest;
using SortFilter::Filter, SortFilter::FilterState, SortFilter::SortTerm;

namespace {

using Card = Ref<SSvPlayerDetail>;

int styleOf(const Card& card) {
    auto style = ExtGetPlayStyle(card);
    return style ? style->group_id : 0;
}

bool isLeftOut(const Card& card, const Array<int>& states, const PlayerListInfo& info) {
    return (states.contains(int(FilterState::Locked)) && card->f_lock == 1) ||
           (states.contains(int(FilterState::Organized)) && info.organizedUids.contains(card->uniq_id));
}

bool hasAbility(const Card& card, const Array<int>& attributes) {
    return card->abis.find([&](auto& ability) {
        auto row = GetAbilityBase(ability);
        return row && attributes.contains(row->view_attr);
    });
}

bool isWanted(const Card& card, const SortSetting& setting, const PlayerListInfo& info) {
    bool onlyPupils = !setting[Filter::Children].empty() && info.assistant && info.assistant->ManagerId;
    int level = card->aw_lv ? 0 : card->lv;  // the filter for level 1 looks for beginners, not for the newly awakened
    return setting.allows(Filter::Rarity, card->rarity) && setting.allows(Filter::Pos, card->pd_id) &&
           setting.allows(Filter::Country, card->country) && setting.allows(Filter::ClubTeam, card->club) &&
           setting.allows(Filter::Level, level) && setting.allows(Filter::Tactics, card->tact_attr) &&
           (setting[Filter::Ability].empty() || hasAbility(card, setting[Filter::Ability])) &&
           setting.allows(Filter::PlayStyle, styleOf(card)) && !isLeftOut(card, setting[Filter::State], info) &&
           (!onlyPupils || ExtIsChildrenPlayer(card, info.assistant));
}

constexpr struct {
    SortTerm term;
    int (*value)(const Card& card);
} kTerms[] = {
    {SortTerm::Rarity, [](const Card& card) { return card->rarity; }},
    {SortTerm::Lv, [](const Card& card) { return card->lv; }},
    {SortTerm::Ability, [](const Card& card) { return card->pl_gr_sc; }},
    {SortTerm::Position, [](const Card& card) { return card->pd_id; }},
    {SortTerm::Injured, [](const Card& card) { return card->inj_week; }},
    {SortTerm::PlayStyle, styleOf},
    {SortTerm::Tactics, [](const Card& card) { return card->tact_attr; }},
    {SortTerm::LimitBreak, [](const Card& card) { return card->lb_cnt; }},
};

Keys firstSkillKeys(const Card& card) {
    auto skill = card->ps_skls.get(0);
    auto row = skill ? GetSkill(skill->cur_skill_id()) : nullptr;
    return {row ? row->grade : 0, skill ? skill->cur_skill_level() : 0, skill ? skill->cur_skill_id() : 0};
}

Keys termKeys(const Card& card, SortTerm term, SortFilter::Mode mode) {
    Keys keys;
    for (auto& row : kTerms)
        if (row.term == term) keys = {row.value(card)};
    int rarityAtFirst = card->rarity - card->evol_cnt;  // each evolution has raised it
    if (!SortFilter::IsSkillInheritance(mode)) return keys.then({card->rarity, card->g_id, rarityAtFirst, card->d_id});

    // In these lists, the term Injured goes by the level of the first skill.
    constexpr int kLevel = 1;  // its place among firstSkillKeys
    if (term == SortTerm::Injured) keys = {firstSkillKeys(card)[kLevel]};
    return keys.then(firstSkillKeys(card));
}

// Whether he has matches left in the star challenge. In other lists there are no such rows, and everybody is playable.
bool isPlayable(const Card& card, const PlayerListInfo& info) {
    auto left = info.playable.get(card->uniq_id);
    return !left || left->num > 0;
}

}  // namespace

Array<Card> GetSortList(const Array<Card>& players, SortFilter::Mode mode, const PlayerListInfo& info) {
    auto setting = SortSetting::Load(mode);
    auto term = SortTerm(setting.term);
    auto wanted = players.where([&](auto& card) { return isWanted(card, setting, info); });
    auto names = term == SortTerm::Name ? placesByName(wanted.map([](auto& card) { return card->s_name; })) : nullptr;
    return ordered(wanted, [&](const Card& card, int i) {
        Keys keys = bonusKeys(card->bonus);
        bool comesLast = info.isPlayableLast ? isPlayable(card, info) : !isPlayable(card, info);
        keys.push_back(comesLast);

        int name = names.get(i);  // 0 for all, except with the term Name
        if (term != SortTerm::ObtainedTime) {
            Keys ofTerm = Keys{name}.then(termKeys(card, term, mode));
            keys.then(setting.dir, ofTerm);
        }
        return keys.then(setting.dir, {i});  // the server lists players by the time when they came
    });
}

Array<Ref<SSvScoutPlayer>> GetSortList(const Array<Ref<SSvScoutPlayer>>& offers, SortFilter::Mode mode) {
    Array<Card> cards;
    for (int i = 0; i < offers.size(); ++i) {
        cards.add(ExtToPlayerDetail(offers[i]->player_detail));
        cards[i]->uniq_id = i;  // leads from the sorted card back to its offer
        cards[i]->bonus = {};   // what an offer would bring an event doesn't move it to the front
    }
    return GetSortList(cards, mode).map([&](auto& card) { return offers[int(card->uniq_id)]; });
}

// ---- What can't be chosen any more

// The number of the storage that a screen shows; 0 for the squad.
static int storageOf(SortFilter::Mode mode) {
    using enum SortFilter::Mode;
    if (mode < PlayerListStorage1) return 0;  // the modes of storages are the last ones
    auto first = mode < SkillInheritanceStorage1 ? PlayerListStorage1 : SkillInheritanceStorage1;
    return int(mode) - int(first) + 1;
}

void ForgetFiltersNobodyFits(const Array<Card>& players, SortFilter::Mode mode) {
    using enum SortFilter::Mode;

    // Other screens show only some of the players. Who isn't among them may still be in the club.
    bool showsAll = mode == PlayerList || mode == SkillInheritance || mode == StarChallenge_PlayerList || storageOf(mode);
    if (!showsAll && mode != RorizIrodi) return;

    // Photo players, a national team and each storage are lists of their own.
    auto showsTheSame = [&](auto other) {
        if (mode == RorizIrodi || other == RorizIrodi) return other == mode;
        return !SortFilter::IsSpNational(other) && storageOf(other) == storageOf(mode);
    };

    constexpr auto kLastMode = SkillInheritanceStorage3;
    for (int i = 0; i <= int(kLastMode); ++i) {
        auto other = SortFilter::Mode(i);
        if (!showsTheSame(other)) continue;

        auto setting = SortSetting::Load(other);
        bool isChanged = false;
        auto keep = [&](Filter filter, auto has) {
            int before = setting[filter].size();
            setting[filter] =
                setting[filter].where([&](int value) { return players.find([&](auto& card) { return has(card, value); }); });
            isChanged |= setting[filter].size() != before;
        };

        // The other filters offer the same choices whatever players there are.
        keep(Filter::Country, [](auto& card, int country) { return card->country == country; });
        keep(Filter::ClubTeam, [](auto& card, int club) { return card->club == club; });
        keep(Filter::Ability, [](auto& card, int attribute) { return hasAbility(card, {attribute}); });
        if (isChanged) setting.Save(other);
    }
}

// ---- The automatic line-up

// Sets the bit for this number. The first word has those for 1 to 32.
static void setBit(Array<int>& words, int number) {
    if (number < 1) return;
    words.resize(std::max(words.size(), (number - 1) / 32 + 1));
    words[(number - 1) / 32] |= int(1u << (number - 1) % 32);
}

AutoAssignRequest GetAutoAssignRequest(Scenes::Shared::Match::SceneMode mode) {
    auto setting = SortSetting::Load(mode);
    AutoAssignRequest request;
    // Each choice is a bit of the request.
    for (int rarity : setting[Filter::Rarity]) request.rarity |= 1 << (rarity - 1);
    for (int tactics : setting[Filter::Tactics]) request.tactics |= 1 << (tactics - TacticsDef::CENTER_ATTACK);

    // Room for all countries and clubs, also if none is chosen.
    request.country.resize(BaseData::Country().size() / 32 + 1);
    request.club.resize(BaseData::ClubTeam().size() / 32 + 1);
    for (int country : setting[Filter::Country]) setBit(request.country, country);
    for (int club : setting[Filter::ClubTeam])
        if (auto row = BaseData::ClubTeam().get(club)) setBit(request.club, row->filter_id);
    return request;
}

}  // namespace Palvo
