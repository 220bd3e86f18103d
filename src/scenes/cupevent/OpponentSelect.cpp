// The clubs that the user may play next in the cup event; the stronger, the more points.
#include "api/EventPvpCup.h"
#include "api/MasterTeam.h"
#include "api/MatchTeam.h"
#include "api/ResCode.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/open/CupEvent.h"
#include "model/open/Pvp.h"
#include "shell/Context.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/Icons.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes::EventCCT::OpponentSelect {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::EventPvpCup;

// One offered club: its user's title, emblem, name, strength, tactics and the bonus for playing
// it. The cell as a whole and the button inside it lead to the same choice.
struct TeamCell : Component, OwnLook {
    ELEMENT(Label, mDegreeTxt);  // the title of the club's user
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Organization::EvalRader, mEvalRaderPi);
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(FormationCombo::FormationComboIcon, mFComboIconPi);
    ELEMENT(Label, mFComboTxt);
    ELEMENT(Label, mFormationTxt);
    ELEMENT(Button, mBonusValBtn, filled);

    void Dress() override;

    // The offer must have a team, as team_info is dereferenced without a test; Scene::Show() drops
    // the offers that have none. The tactics, the combo and the formation may be unknown, and each
    // of them has its own fallback below.
    void Show(const SSvEventPvpCupMatchTeam& offer, int radarScale, const Callback<>& onClick) {
        auto& team = offer.team_info;
        mDegreeTxt->SetText(offer.title_name);
        mEmblemPi->SetInfo(team->emblem_country_id);
        mNameTxt->SetText(team->name);
        mEvalRaderPi->SetupTeam(team_evaluation(team), team->grade_score, radarScale);

        auto tactics = ExtGetTacticsBase(team->tactics_id);
        // An id that the lookup doesn't find is not handed to the icon, which gets None instead.
        mTacticIcon->UpdateIcon(tactics ? team->tactics_id : TacticIcon::None);

        auto combo = ExtGetFormationComboBase(team->formation_combo_id);
        mFComboTxt->SetText(combo ? combo->name : T("league_top_formation_combo_non"));
        mFComboTxt->SetColor(combo ? palette::kSpecial : palette::kFaint);
        // The picture shows the combo if one is in force, otherwise the plain formation. The text
        // beside it then says in a fainter colour that there is no combo.
        if (combo) mFComboIconPi->ShowInForce(combo);
        else mFComboIconPi->UpdateFormation(team->formation_id);

        auto formation = ExtGetFormationBase(team->formation_id, kStarters);
        // Either part may be missing. With the formation "4-4-2" and the tactics "Press" the label
        // reads "4-4-2 Press"; without the formation it is "Press", and with neither it is empty.
        mFormationTxt->SetText((formation ? formation->name + " " : String("")) + (tactics ? tactics->name : String("")));

        mBonusValBtn->SetText(T("event_cct_match_bonus_title") + "  " + T("event_cct_common_bonus_pt", offer.bonus_rate));
        // The callback is set twice because the button takes the taps that land on it, while the
        // listener takes those on the rest of the cell.
        EventListener::Get(node()).mOnClick = onClick;
        mBonusValBtn->onClick = onClick;
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, heading);
    ELEMENT(Label, mInfoTxt, text("event_cct_match_opponent_info"), note);
    ELEMENT(TeamCell[4], mTeamCells, span(1));
};

// Called after a refusal. If the event is over, its first page says so; any other refusal leads home.
void leave(int refusal) {
    if (refusal == ResCode::EVENT_PVP_CUP_FIN) New<Top::Builder>()->ChangeSceneNoReturn();
    else Context::GoHome();
}

// Used in two ways: called directly when the opponent is fixed, and as the handler of the reply
// once the server has accepted a choice. The mode tells the shared page before a match that it is
// opened for this event.
void openPreMatch() {
    auto next = New<PvPMatchTop::Builder>();
    next->mSceneMode = Shared::Match::SceneMode::PvPEventCCT;
    next->ChangeScene();
}

// Load() fetches the offers and keeps the reply, Show() puts them into the cells, and a tap sends
// the chosen club to the server before the page ahead of the match opens. The reply is kept
// because the taps still need auto_opponent_idx from it.
class Scene : public Screen<Builder, View> {
    void Load() override {
        Util::SceneStack::AggregationLoop(Builder::kSceneId);  // each match leads here anew, which must not lengthen the way back
        AddJob(EventPvpCupMatchOpponentMenuRequest::Create(), [this](auto reply) { mResponseCache = reply; },
            {.onLogicError = leave});
    }

    void Show() override {
        mView->mTitleTxt->SetText(mResponseCache->match_name);
        // Sorting out the offers without a team means that a club's place on the screen may differ
        // from its number. If the second of three offers is dropped, the third moves up into the
        // second cell, which is why Fill() passes on offer.idx and not the place.
        auto offers = mResponseCache->team_info_list.where([](auto& offer) { return bool(offer->team_info); });
        FillSlots(mView->mTeamCells, offers, bind(this, &Scene::Fill));
    }

    void Fill(TeamCell& cell, SSvEventPvpCupMatchTeam& offer) {
        auto& graph = mResponseCache->graph_flag;
        // The flag may be missing from the reply; the radar then gets 0.
        int radarScale = graph ? graph->flag_graph_change : 0;
        // The number is copied into the callback, which therefore doesn't hold on to the offer
        // itself.
        cell.Show(offer, radarScale, bind(this, [this, idx = offer.idx] { OnClickOpponent(idx); }));
    }

    void OnClickOpponent(int idx) {
        // Returns before the request, so with a fixed opponent a tap on whichever club opens the
        // next page and sends nothing.
        if (!mBuilder->mCanSelectOpponent) return openPreMatch();  // the opponent is fixed already

        // While the game goes on by itself, it taps the first club, and the server says which one is meant.
        bool goesOnByItself = AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::EVENT_CCT;
        // If the automatic play taps a club with idx 1 and the reply names 3, then 3 is sent. For
        // a tap of the user, 1 is sent.
        int chosen = goesOnByItself ? mResponseCache->auto_opponent_idx : idx;
        // The next page opens with the reply and not with the tap, so it isn't reached if the
        // server refuses the choice; leave() then decides where to go.
        AddIndependentJob(EventPvpCupMatchOpponentSetRequest::Create(chosen), openPreMatch, {.onLogicError = leave});
    }

    // The button has the same callback as its cell, so this tap passes through OnClickOpponent()
    // like one of the user.
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mTeamCells[0]->mBonusValBtn); }

    Ref<EventPvpCupMatchOpponentMenuResponse> mResponseCache;
};

// ---- Looks

void TeamCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.left = 14, .right = 10, .y = 10}, 8);
    Node& club = column(box(node()), {}, 6);
    // The radar has a fixed size of 220 by 200, and the column with the club takes the width that
    // is left.
    room(club, {.width = 0, .growX = 1});

    Node& name = row(box(club), {}, 10, kLeft);
    put(name, mEmblemPi);
    Node& nameWords = column(box(name), {}, 0);
    put(nameWords, mDegreeTxt, mNameTxt);

    Node& tactics = row(box(club), {}, 10, kLeft);
    put(tactics, mTacticIcon, mFComboIconPi);
    Node& tacticsWords = column(box(tactics), {}, 0);
    put(tacticsWords, mFormationTxt, mFComboTxt);

    Node& match = row(box(club), {}, 10, kLeft);
    put(match, mBonusValBtn);
    // The minimum equals the height, so that a crowded column cannot squeeze the button below 60.
    room(*mBonusValBtn.node(), {.width = 0, .height = 60, .minHeight = 60, .growX = 1});
    for (Node* part : {&name, &nameWords, &tactics, &tacticsWords, &match}) room(*part, {.width = 0, .growX = 1});

    Node& radar = row(box(node()));
    put(radar, mEvalRaderPi);

    sized(mEmblemPi, 64, 64);
    sized(mTacticIcon, 88, 88);
    sized(mFComboIconPi, 64, 72);
    mTacticIcon->SetCatchesRays(false);  // a tap anywhere chooses this club
    mFComboIconPi->SetCatchesRays(false);
    sized(mEvalRaderPi, 220, 200);
    say(mDegreeTxt, 20, kFaint, kLeft);
    say(mNameTxt, 28, kInk, kLeft);
    say(mFormationTxt, 22, kInk, kLeft);
    say(mFComboTxt, 22, kSpecial, kLeft);
    // Long names must give way to the pictures: the labels start at width 0 and grow into what is
    // left, but keep at least 40.
    for (Node* label : {mDegreeTxt.node(), mNameTxt.node(), mFormationTxt.node(), mFComboTxt.node()})
        room(*label, {.width = 0, .minWidth = 40, .growX = 1});
}

SCREEN("Prefabs/EventCCT/cct_opponent_select", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::OpponentSelect
