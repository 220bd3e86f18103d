/*
 * Fills and lays out the page of one competition. DetailView::Show passes the same Competition to
 * the cell above and to the particulars, which spread its entrants over a fixed set of icons and
 * clone one item icon for each prize. The Dress methods place these parts, with the item icon
 * hidden because it serves only as the pattern for the clones.
 */
#include "scenes/season/DetailView.h"

#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/ParamTexts.h"

namespace Palvo::Scenes::LeagueAndCupDetail {

using namespace HttpRequest;
using namespace engine::kit;
using LeagueAndCupSelect::Competition;

void IconClub::Setup(const SSvJoinNpcTeam& team) {
    bool isFlag = team.npc_emblem_country_type == PALVO::Server::Define::GameDef::TEAM_SYMBOL_TYPE_FLAG;
    mEmblem->SetInfo(team.npc_emblem_id, isFlag, team.npc_is_emblem_outline == 1);
    mGradeTxt->SetText(gradeMark(team.grade));
}

void Particulars::Show(const Competition& shown) {
    mInfoTxt->SetText(shown.info);
    FillSlots(mJoinNpcTeamObj, shown.entrants, [](IconClub& icon, SSvJoinNpcTeam& team) { icon.Setup(team); });
    // With 17 icons, 17 entrants leave the ellipsis hidden and 18 bring it up.
    mExtraImg->SetActive(shown.entrants.size() > mJoinNpcTeamObj.size());
    for (auto& prize : shown.matchPrizes) mItemObj.Clone()->UpdateWithoutCount(prize);
}

void DetailView::Show(const Competition& shown, const char* caption) {
    mLeagueInfoTxt->SetText(T(caption));
    mLeagueDetail->Show(shown);
    mParticulars->Show(shown);
    mSkipBtnPi->SetActive(false);
}

// ---- Looks

void IconClub::Dress() {
    put(column(node(), {}, 0, kCenter), mEmblem, mGradeTxt);
    crest(mEmblem, 64);
    say(mGradeTxt, 20, kInk);
}

void Particulars::Dress() {
    constexpr int kInRow = 6;
    card(column(node(), {.x = 18, .y = 14}));
    put(node(), mInfoTitle, mInfoTxt, mJoinClubTitle);
    for (auto* title : {&mInfoTitle, &mJoinClubTitle, &mRewardTitle}) say(*title, 26, kInk, kLeft);
    mInfoTxt->SetStyle(text(24, kInk, kLeft));

    Node* line = nullptr;
    for (int i = 0; i < mJoinNpcTeamObj.size(); ++i) {
        // A line begins at 0, 6 and 12, so the 17 icons fill 6, 6 and 5 places.
        if (i % kInRow == 0) line = &row(box(node()), {}, 8, kLeft);
        put(*line, mJoinNpcTeamObj[i]);
        room(*mJoinNpcTeamObj[i].node(), {.width = 100, .height = 92, .growX = 0});
    }

    // `line` still points at the third line here, whose sixth place is free. It would be null if
    // there were no icons at all.
    put(*line, mExtraImg);
    say(mExtraImg, 40, kFaint);
    room(*mExtraImg.node(), {.width = 100, .height = 92, .growX = 0});

    put(column(box(node())), mItemList_sp);
    put(column(*mItemList_sp.node()), mRewardTitle);
    Node& items = box(*mItemList_sp.node());
    arrange<FlowLayoutGroup>(items, {}, 8, kLeft);
    put(items, mItemObj);
    sized(mItemObj, 84, 84);
    hide(mItemObj);
}

}  // namespace Palvo::Scenes::LeagueAndCupDetail
