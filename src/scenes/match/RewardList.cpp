/*
 * Works out which rewards a competition offers, and shows each of them in a cell. RewardsOf looks
 * up the master data by mode and id, and has a Rewards object collect one row after another; the
 * order of its calls is the order of the list. Rewards that are given only once come first, then
 * those for the final place or result. RewardCell::Show then puts one such row on the screen.
 */
#include "scenes/match/RewardList.h"

#include "api/GameDef.h"
#include "api/MasterMatch.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/ZIzavCommon.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/ClWearData.h"
#include "shell/match/MatchUtil.h"
#include "ui/Words.h"
#include "widgets/Tag.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::MatchOverallInfo {

using namespace HttpRequest;
using LanguageExtentions::ConvertNumberToOrderFormat;
using MatchTop::GameEvent;
using PALVO::Server::Define::GameDef;
using Argument = Shared::MultiIcon2::Argument;
using enum Shared::Match::SceneMode;
namespace MatchUtil = Shared::MatchUtil;

namespace {

// Collects the rewards of a competition, each with its name, in the order in which they are listed.
class Rewards {
public:
    // Keeps only a reference, so the competition has to outlive this object. RewardsOf uses it as
    // a local and returns just the list.
    explicit Rewards(const PayingCompetition& competition) : mCompetition(competition) {}
    Array<Ref<Reward>> all{Array<Ref<Reward>>(0)};

    // ---- Once only

    // The first title gets a row even if it brings no prize; from AddFirstTitleIfPaid() only if it does.
    template <class Prizes>
    void AddFirstTitle(const Prizes& prizes) {
        // The row is added whether or not there are prizes. One that has already been gained stays
        // in the list and is marked as such.
        Reward& reward = add(T("league_info_first_top_reward"), prizes);
        reward.mIsDisable = mCompetition.mIsGainFirstTopPrize;
    }
    template <class Prizes>
    void AddFirstTitleIfPaid(const Prizes& prizes) {
        if (!prizes.empty()) AddFirstTitle(prizes);
    }
    // For getting through the qualification.
    template <class Prizes>
    void AddFirstPassIfPaid(const Prizes& prizes) {
        if (prizes.empty()) return;
        Reward& reward = add(T("league_info_first_1st_round_cleared"), prizes);
        reward.mIsDisable = mCompetition.mIsGainFirstQPassPrize;
    }
    // Players who can be scouted from then on.
    void AddScouts(const char* name, const Array<Ref<SSvPlayerDetailDisplay>>& players, bool isReceived) {
        // The caller says whether the players have been received, because this serves both the
        // title and the qualification, and each has a flag of its own.
        if (players.empty()) return;
        Reward& reward = add(T(name), players);
        reward.mIsDisable = isReceived;
        reward.mNote = T("league_info_scout_expansion") + " " + T("league_info_1st_top_reward_note");
    }

    // ---- For the place in the end

    void AddPlaces(const Array<Ref<HttpRequest::Common::SSvLeagueFinPrize>>& prizes) {
        for (auto& band : prizes) add(placesOf(*band), band->prize_list);
    }
    using NameOf = std::function<String(int result)>;
    // Lists all results in the order of the data. The overload below picks a range and sorts it.
    void AddResults(const Array<Ref<HttpRequest::Common::SSvCupFinPrize>>& prizes, const NameOf& nameOf) {
        for (auto& result : prizes) add(nameOf(result->cup_result), result->prize_list);
    }
    // The prizes for the results from `first` to `last`, the best result first.
    void AddResults(const Array<Ref<HttpRequest::Common::SSvCupFinPrize>>& prizes, const NameOf& nameOf, int first, int last) {
        // Goes through the wanted results and searches the whole list for each, so the order of
        // the data doesn't matter. Results without an entry are passed over, and two entries for
        // the same result give two rows.
        for (int wanted = first; wanted <= last; ++wanted)
            for (auto& result : prizes)
                if (result->cup_result == wanted) add(nameOf(wanted), result->prize_list);
    }

private:
    template <class Prize>
    Reward& add(const String& name, const Array<Ref<Prize>>& prizes) {
        // The list holds the reward, too, so the returned reference stays valid after this local
        // is gone, and callers can still set the flag and the note.
        auto reward = New<Reward>();
        reward->mRewordName = name;
        // The type of the prize chooses the overload of shown(). A new kind of prize needs one
        // more of them.
        for (auto& prize : prizes) reward->mPrizes.add(shown(prize));
        all.add(reward);
        return *reward;
    }
    static Argument shown(const Ref<SSvPrize>& prize) { return {prize}; }
    static Argument shown(const Ref<SSvPrizeDialogCellAll>& cell) {
        Argument made{cell->prize->prize, cell->prize->player, cell->prize->headcoach};
        // Wear data is attached only if the cell has wears.
        made.mIsWearTapDetail = true;
        if (!cell->wear.empty()) made.mWearData = New<ClWearData>(cell->wear);
        return made;
    }
    static Argument shown(const Ref<SSvPlayerDetailDisplay>& player) {
        // A scouted player comes without a prize, but an icon is built from one. So a prize for
        // one player is made up here.
        auto prize = New<SSvPrize>();
        prize->type = GameDef::PRIZE_TYPE_PLAYER;
        prize->num = 1;
        Argument made{prize, player};
        made.mDispMode = PlayerDetailShield::PlayerImg;
        return made;
    }

    // A band from 4 to 10 in a league of 8 is named as places 4 to 8. A band of a single place has
    // one name: places 1 and 2 have their own words, all others the general one.
    String placesOf(const HttpRequest::Common::SSvLeagueFinPrize& band) const {
        auto named = [](const char* name, int place) { return T(name, ConvertNumberToOrderFormat(place)); };
        // The last band may end below the last place of a small league.
        if (band.rank_top != band.rank_bottom)
            return named("league_info_rank", band.rank_top) + "～" +
                   named("league_info_rank", std::min(mCompetition.mRanknum, band.rank_bottom));

        const char* name = band.rank_top == 1   ? "league_info_top_reward"
                           : band.rank_top == 2 ? "league_info_second_reward"
                                                : "league_info_rank";
        return named(name, band.rank_top);
    }

    const PayingCompetition& mCompetition;
};

// What a result in the club's special cup, or of the national team, is called.
String nameOfSpecialResult(int result) {
    // Indexed by result - 1: result 1 is the top reward, and result 6, the first of the
    // qualification, is kNames[5]. A number outside 1 to 8 has an empty name. The order has to
    // agree with kLastOfFinal and kLastOfQualify.
    constexpr const char* kNames[] = {"league_info_top_reward", "league_info_second_reward", "league_info_top_4",
        "league_info_1st_round_cleared", "league_info_1st_round_eliminated", "league_info_qualify_cleared_1st",
        "league_info_qualify_cleared_2nd", "league_info_qualify_eliminated"};
    return result >= 1 && result <= int(std::size(kNames)) ? T(kNames[result - 1]) : "";
}

// What the results of other cups are called.
Rewards::NameOf namesIn(MatchUtil::Competition kind) {
    // The kind is captured by value, since the function is used after this call has returned.
    return [kind](int result) { return MatchUtil::GetCupResult(kind, result); };
}

// Results count from 1, the best. Those of a qualification go on where those of the final end.
constexpr int kTitle = 1;
// With these, the final of a special cup covers results 1 to 5 and its qualification 6 to 8.
constexpr int kLastOfFinal = 5, kLastOfQualify = 8, kLastOfCrowns = 7, kLastOfZevaza = 4;

// The row of the cup holds a list of countries, each with its own prizes. If the cup or the chosen
// country isn't found, no rows are added.
void addNational(Rewards& rewards, const PayingCompetition& competition) {
    auto cup = BaseData::MatchSpNationalCountryPlayable().get(competition.id);
    auto* found = cup ? cup->country_list.find([&](auto& one) { return one->country == competition.mCountry; }) : nullptr;
    if (!found) return;

    auto& country = **found;
    // Both other national modes belong to the final, and get the rewards for the title instead.
    bool isQualification = competition.mode == SpNationalLeague;
    if (isQualification) {
        // The players and the prizes for getting through share one flag, so their two rows are
        // marked as received together.
        rewards.AddScouts(
            "league_info_first_1st_round_cleared", country.first_qpass_scout_player_list, competition.mIsGainFirstQPassPrize);
        rewards.AddFirstPassIfPaid(country.first_qpass_prize_list);
        return rewards.AddResults(country.fin_prize_info_list, nameOfSpecialResult, kLastOfFinal + 1, kLastOfQualify);
    }
    rewards.AddScouts("league_info_win_bonus", country.first_fchamp_scout_player_list, competition.mIsGainFirstTopPrize);
    rewards.AddFirstTitleIfPaid(country.first_fchamp_prize_list);
    rewards.AddResults(country.fin_prize_info_list, nameOfSpecialResult, kTitle, kLastOfFinal);
}

}  // namespace

// Without a row in the master data there is nothing to tell.
Array<Ref<Reward>> RewardsOf(const PayingCompetition& competition) {
    // Starts empty, and stays so for a mode or an event that has no case below.
    Rewards rewards(competition);
    int id = competition.id;
    switch (competition.mode) {
        case Normal:
            if (competition.event == GameEvent::League) {
                auto league = BaseData::MatchLeague().get(id);
                if (!league) break;
                rewards.AddFirstTitle(league->first_top_prize_list);
                rewards.AddPlaces(league->fin_prize_info_list);
            } else if (competition.event == GameEvent::Cup) {
                auto cup = BaseData::MatchCup().get(id);
                if (!cup) break;
                rewards.AddFirstTitle(cup->first_top_prize_list);
                rewards.AddResults(cup->fin_prize_info_list, namesIn(MatchUtil::Competition::Cup));
            }
            break;

        case LoserLeague:
            // This league has no reward for a first title, only the prizes by place.
            if (auto cup = BaseData::MatchSpLoserCup().get(id)) rewards.AddPlaces(cup->fin_prize_info_list);
            break;

        case SpClubLeague:
        case SpClubFinalLeague:
        case SpClubFinalCup:
            // One row of master data serves the qualification and the final. The mode decides
            // which first reward and which part of the results are listed.
            if (auto cup = BaseData::MatchSpClubCup().get(id)) {
                bool isFinal = competition.mode != SpClubLeague;
                if (isFinal) rewards.AddFirstTitleIfPaid(cup->first_top_prize_list);
                else rewards.AddFirstPassIfPaid(cup->first_qpass_prize_list);
                // The final lists results 1 to 5, the qualification 6 to 8. Both are in the same
                // prize list, so without these limits each would show the prizes of the other,
                // too.
                int first = isFinal ? kTitle : kLastOfFinal + 1;
                int last = isFinal ? kLastOfFinal : kLastOfQualify;
                rewards.AddResults(cup->fin_prize_info_list, nameOfSpecialResult, first, last);
            }
            break;
        case SpNationalLeague:
        case SpNationalFinalLeague:
        case SpNationalFinalCup: addNational(rewards, competition); break;

        case DEvazad:
            if (auto league = BaseData::ZizavMatchLeague().get(id)) {
                rewards.AddFirstTitle(league->first_top_prize_list);
                rewards.AddPlaces(league->fin_prize_info_list);
            }
            break;
        case DEvazadCrowns:
            if (auto cup = BaseData::ZizavMatchCrownsCup().get(id)) {
                rewards.AddFirstTitleIfPaid(cup->first_top_prize_list);
                rewards.AddResults(cup->fin_prize_info_list, namesIn(MatchUtil::Competition::ZizavCrowns), kTitle, kLastOfCrowns);
            }
            break;
        case DEvazadZevazaQualify:
        case DEvazadZevazaFinalCup:
            // Unlike the club's cup, both modes list the same rewards: those for the first title
            // and the first qualification, then results 1 to 4.
            if (auto cup = BaseData::ZizavMatchZevazaCup().get(id)) {
                rewards.AddFirstTitleIfPaid(cup->first_top_prize_list);
                rewards.AddFirstPassIfPaid(cup->first_qpass_prize_list);
                rewards.AddResults(cup->fin_prize_info_list, namesIn(MatchUtil::Competition::ZizavZevaza), kTitle, kLastOfZevaza);
            }
            break;
        default: break;
    }
    return rewards.all;
}

void RewardCell::Show(const Reward& reward) {
    mRewordTitle->SetText(reward.mRewordName);
    mRewordNote->SetText(reward.mNote);
    // The note is hidden when empty; of the rewards built here, only those with scouts have one.
    mRewordNote->SetActive(!reward.mNote.empty());
    mDisableText->SetActive(reward.mIsDisable);
    FillSlots(mMultiIconList, reward.mPrizes, unbound([](Shared::MultiIcon2& icon, Argument& prize) { icon.SetUp(prize); }));
}

// ---- Looks

void RewardCell::Dress() {
    using namespace engine::kit;
    card(node());
    row(node(), {.left = kMargin, .right = 14, .y = 10}, 8);
    // The height is fixed, so a reward with many words or few prizes takes as much room as any
    // other.
    room(node(), {.width = 0, .height = 116, .growX = 1, .growY = 0});

    Node& words = box(node());
    column(words, {}, 4, kLeft);
    put(words, mRewordTitle);
    // The words take the width that the icons leave, but at least 180.
    room(words, {.width = 0, .minWidth = 180, .growX = 1});
    put(row(box(words), {}, 0, kLeft), mDisableText);
    put(words, mRewordNote);
    mRewordTitle->SetStyle(text(28, kInk, kLeft, kBold));
    mRewordNote->SetStyle(text(20, kFaint, kLeft));
    mDisableText->SetStyle(text(22, kWhite, kCenter, kBold));
    mDisableText->SetPlate(kGood);

    Node& prizes = row(box(node()), {}, 6);
    for (auto& icon : mMultiIconList) {
        put(prizes, icon);
        // Has to fit the height of the cell: 116 less 10 above and below leaves 96 for an icon of
        // 92.
        sized(icon, 92, 92);
    }
}

}  // namespace Palvo::Scenes::MatchOverallInfo
