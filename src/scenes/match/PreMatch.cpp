#include "scenes/match/PreMatch.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/MasterMatch.h"
#include "api/MasterMisc.h"
#include "api/Match.h"
#include "api/MatchTeam.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "match/MatchModeExec.h"
#include "model/BaseData.h"
#include "model/Context2.h"
#include "model/features/MatchModels.h"
#include "model/open/Dialog.h"
#include "shell/Webview.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes::MatchTop {

using namespace HttpRequest;
using AutoScheduling::REASON;
using PALVO::Server::Define::GameDef;
using Note = SSvMatchAutoDeckInfoDialog;
using SceneBase = Palvo::Scene::Base;

// How a match can be watched, in the order of MatchRepeatPackage::Type. The 2D match is "skip_match" in the texts' keys.
constexpr const char* kExecTypes[] = {
    "league_top_no_setting_view", "league_top_no_skip_match_view", "league_top_digest_match_view", "league_top_skip_match_view"};
constexpr int kExecTypeCount = int(std::size(kExecTypes));

// ---- The last choices

void ExecType::Show() {
    int type = Context2::MatchExecType();
    bool isKnown = type > 0 && type < kExecTypeCount;
    mMatchExecTypeTxt->SetText(T(kExecTypes[isKnown ? type : 0]));

    // It is meant so: the left arrow leads to the next type, the right one to the previous. The first type follows the last one.
    constexpr int kOneOn = 1, kOneBack = kExecTypeCount - 1;
    mMatchExecBackBtn->onClick = bind(this, [this] { Change(kOneOn); });
    mMatchExecNextBtn->onClick = bind(this, [this] { Change(kOneBack); });

    mMetchExecInfoBtnPi->onClick = [] {
        String url = Palvo::Base::ConstUrl::s_HELP_URL;
        for (auto& page : BaseData::Category5().MiscHelpUrl)
            if (page->type == GameDef::MISC_HELP_URL_TYPE_PREMATCH_COACHING) url = url + page->info_url;
        Webview::Show(url);
    };
}

void ExecType::Change(int by) {
    Context2::SetMatchExecType((Context2::MatchExecType() + by) % kExecTypeCount);
    Show();
}

void Instruction::Show(const MatchTopModel& match, int id) {
    Choose(id == kOfServer ? match.selectedCoachingID : id);
    mInstChangeBtn->SetInteractable(match.coachingIsDecided != 1);
    mInstChangeBtn->onClick = bind(this, [this, event = match.gameEvent, mode = match.sceneMode] {
        auto choice = New<InstructionSelect::Builder>();
        choice->mGameEvent = event;
        choice->mSceneMode = mode;
        choice->mSelectedID = mId;
        choice->mSetInstructionCb = bind(this, &Instruction::Choose);
        choice->AddScene();
    });
}

void Instruction::Choose(int id) {
    mId = id;
    if (auto row = BaseData::MatchCoaching().get(id)) mInstTxt->SetText(row->name);
}

void ShowSkipDialog(const Callback<int>& chosen) {
    static constexpr int kTypes[] = {MatchRepeatPackage::Flat, MatchRepeatPackage::Digest, MatchRepeatPackage::Full};
    auto choice = New<DialogFlexible::Argument>();
    for (int type : kTypes) choice->buttons.add({T(kExecTypes[type])});
    choice->close_button = {T("common_back")};
    choice->closed = unbound([chosen](int button) {
        if (button >= 0) chosen(kTypes[button]);
    });
    choice->AddScene();
}

// ---- What speaks against the match

// What the server does for the deck before the match: it heals who is hurt, for money, and replaces who can't play.
static bool healsPlayers(bool repairsDeck) { return repairsDeck || Context2::IsAutoInjury(); }
static bool replacesPlayers(bool repairsDeck) { return repairsDeck || Context2::IsAutoOrder(); }

// Tells the user, or ends a run that plays by itself for this reason.
static void refuse(const MatchTopModel& match, const String& message, REASON reason) {
    bool isAuto = CanAutoPlay(match.sceneMode) && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE;
    if (isAuto) AutoScheduling::OnTerminateRequest(reason);
    else SceneBase::QuickDialog(message);
}

// What the server has to say of the active deck. The national team has only one.
static Ref<Note> findNote(const MatchTopModel& match, const std::function<bool(const Note&)>& fits) {
    for (auto& deck : match.matchAutoDeckInfoList) {
        if (deck->deck_idx != match.activeDeckIdx && !IsSpNational(match.sceneMode)) continue;
        for (auto& note : deck->dialog_list)
            if (fits(*note)) return note;
    }
    return nullptr;
}

bool ValidateData(const MatchTopModel& match, int place) {
    if (!match.existsUnavailableList.get(place)) return true;
    refuse(match, T("league_top_err_exists_unavailable_players"), REASON::PLAYER_UNAVAILABLE);
    return false;
}

void TellOfDeck(const MatchTopModel& match, bool repairsDeck, const Callback<>& goOn) {
    bool heals = healsPlayers(repairsDeck);
    bool replaces = replacesPlayers(repairsDeck);

    // The server may have a note for each way in which these two are set. Where it never repairs a line-up, its notes are only
    // about healing.
    auto note = findNote(match, [&](const Note& note) {
        if (!HasAutoOrder(match.sceneMode)) return heals && note.is_auto_injury == 1;
        return (note.is_auto_injury == 1) == heals && (note.is_auto_order == 1) == replaces;
    });
    if (!note) return goOn();
    if (note->disable_match != 1)
        return SceneBase::QuickDialog2Btn(note->info_msg, T("league_top_match"), T("match_common_ui_bk_btn"), goOn);

    // Money can only run short for treatment. A note without treatment is about a player who can't play.
    refuse(match, note->info_msg, note->is_auto_injury == 1 ? REASON::COIN : REASON::PLAYER_UNAVAILABLE);
}

// ---- The match

void CoachAndPlay(SceneBase& scene, const Ref<MatchRepeatPackage>& match, const Coaching& coaching) {
    const MatchTopModel& model = *match->mModel;
    bool heals = healsPlayers(coaching.repairsDeck);
    bool replaces = replacesPlayers(coaching.repairsDeck);
    Callback<> toMatch = bind(&scene, [&scene, match, heals, replaces] { ToNextMatchExec(scene, match, heals, replaces); });

    auto& competition = CompetitionOf(model.sceneMode, model.gameEvent);
    // Where there is no call that plays the match, the server has played it already, and instructions come too late.
    bool wasPlayed = !competition.play;
    if (model.coachingIsDecided || wasPlayed) return toMatch();

    auto request = ByMode<Match::MatchCoachingSetRequest>::Create({.id = coaching.instruction,
        .category = competition.category,
        .deck_idx = match->mActiveDeckNo,
        .val = coaching.val,
        .auto_recovery = heals,
        .auto_order = replaces});

    scene.AddIndependentJob(request,
        [toMatch](auto reply) {
            if (reply->effect_result_list.empty()) return toMatch();
            auto effect = New<InstructionEffect::Builder>();
            effect->mResInfo = reply;
            effect->mToMatchCb = toMatch;
            effect->AddScene();
        },
        {.stays = true});
}

// ---- Looks

constexpr float kChoiceButton = 60;

// One line each, so that both choices stay above the start button.
static void dressChoice(Node& line, const engine::ElementBase& title, const engine::ElementBase& value) {
    using namespace engine::kit;
    row(line, {.left = kMargin, .right = kGap, .y = 3}, 8);
    say(title, 22, kFaint, kLeft);
    sized(title, 140, kChoiceButton);
    say(value, 26, kInk);
    room(*value.node(), {.width = 0, .height = kChoiceButton, .minWidth = 80, .growX = 1});
}

void ExecType::Dress() {
    using namespace engine::kit;
    dressChoice(node(), mMatchExecTtlTxt, mMatchExecTypeTxt);
    face(mMatchExecBackBtn, "chevron-left", kChoiceButton);
    face(mMatchExecNextBtn, "chevron-right", kChoiceButton);
    face(mMetchExecInfoBtnPi, "question", kChoiceButton);
}

void Instruction::Dress() {
    dressChoice(node(), mInstTtlTxt, mInstTxt);
    engine::kit::sized(mInstChangeBtn, 190, kChoiceButton);
}

void LastChoices::Dress() { engine::kit::column(engine::kit::card(node()), {.y = 3}, 0); }

}  // namespace Palvo::Scenes::MatchTop
