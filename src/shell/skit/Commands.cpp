#include "shell/skit/Commands.h"

#include "api/Championship.h"
#include "api/GameDef.h"
#include "api/Prize.h"
#include "api/Skit.h"
#include "engine/T.h"
#include "engine/engine.h"
#include "model/ext/Records.h"
#include "model/open/Championship.h"
#include "model/open/Details.h"
#include "model/open/Home.h"
#include "model/open/Match.h"
#include "model/open/Players.h"
#include "model/open/Shop.h"
#include "model/open/Tower.h"
#include "shell/skit/Director.h"
#include "shell/skit/Panels.h"
#include "ui/AbName.h"
#include "ui/Sound.h"

using PALVO::Server::Define::GameDef;
using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes;
using namespace Palvo::Scenes::Drama;

namespace Palvo::Base::Drama {
namespace {

constexpr bool kWaits = true, kGoesOn = false;

const SSvSkitInfo& skitOf(const Director& d) { return *d.script().skit; }

// ---- Windows that a script opens

// The server may have left out what a window is to tell of. Then nothing opens, and the script waits for a tap all the same.
template <class Part>
bool existsOrWarns(const Ref<Part>& part, const char* warning) {
    if (!part) logWarning(warning);
    return bool(part);
}

// After a ranking, a reward or a result of the championship, the story waits for a tap. Closing the window doesn't lead on.
void ShowRanking(Director& d) {
    auto window = New<MatchConfirmResult::Builder>();
    window->mSkitRanking = skitOf(d).ranking;
    if (existsOrWarns(window->mSkitRanking, "SSvSkitLeagueRanking is null.")) window->AddScene();
}

void ShowReward(Director& d, int index) {
    auto prize = GetSkitPrize(d.script().skit, index);
    if (!prize || !prize->prize_list) return logWarning("REWARD:Prize not found:", index);
    auto window = New<ItemGetMulti::Builder>();
    window->mIsAuto = true;  // marks the prizes of a story; the window doesn't need it
    window->mPrizeDialog = New<SSvPrizeDialog>();
    window->mPrizeDialog->name = prize->msg;
    window->mPrizeDialog->info = "";
    window->mPrizeDialog->cell_list = prize->prize_list;
    window->AddScene();
}

void ShowPvPCSInfo(Director& d) {
    auto window = New<MatchPvP::TROVEX::ResultDrama::Effect::Builder>();
    window->mSkitPvPCSInfo = skitOf(d).pvp_cs_info;
    if (existsOrWarns(window->mSkitPvPCSInfo, "SSvSkitPvPCSInfo is null.")) window->AddScene();
}

void ShowVoteResult(Director& d) {
    auto window = New<MatchPvP::TROVEX::Support::ResultDrama::Effect::Builder>();
    auto vote = skitOf(d).pvp_cs_vote_result;
    window->mSkitPvPCSFinalVoteResult = vote;
    if (!existsOrWarns(vote, "SSvSkitPvPCSInfo is null.")) return;
    window->mNextDialog = unbound([vote] {
        auto prizes = New<MatchDialog::Builder>();
        prizes->mDialobType = MatchDialog::GetTxtID::SUPPORT;
        prizes->mItemList = vote->prize_cell_list;
        prizes->AddScene();
    });
    window->AddScene();
}

void ShowPickup(Director& d) {
    auto window = New<PickupPlayer::Builder>();
    window->mSkitRoll = d.script().GetRoll(GameDef::SKIT_ROLL_PICKUP_PLAYER);
    window->mPickupPlayer = skitOf(d).pickup_player;
    window->mUniform = skitOf(d).uniform;
    window->mClosedCb = d.nextStep();
    if (existsOrWarns(window->mSkitRoll, "PickupPlayerRoll is null.") &&
        existsOrWarns(window->mPickupPlayer, "PickupPlayer Data is null."))
        window->AddScene();
}

template <class Builder>
void open(Director& d, const Ref<SSvSkitDialog>& dialog) {
    auto window = New<Builder>();
    window->mSkitDialog = dialog;
    window->mClosedCb = d.nextStep();
    window->AddScene();
}

// The prizes of a dialog are found by the dialog's number.
void openPrizes(Director& d, const Ref<SSvSkitDialog>& dialog) {
    auto prize = GetSkitPrize(d.script().skit, dialog->id);
    if (!prize || !prize->prize_list) return;
    auto window = New<TutorialReward::Builder>();
    window->mType = TutorialReward::Type::Drama;
    window->mPrizeDialog_list = prize->prize_list;
    window->mOrigenItemInfoText = prize->prize_msg_list;
    window->mUpdateTitle = T("tutorial_reward_get_item");
    window->mUpdateInfo = T("tutorial_reward_present");
    window->mBtnEndCb = d.nextStep();
    window->AddScene();
}

constexpr struct {
    int type;
    void (*open)(Director&, const Ref<SSvSkitDialog>&);
} kDialogs[] = {
    {GameDef::SKIT_DIALOG_TYPE_LEAGUE_RANKUP, open<LeagueRankUp::Builder>},
    {GameDef::SKIT_DIALOG_TYPE_SKILL_BURST, open<SkillBurst::Builder>},
    {GameDef::SKIT_DIALOG_TYPE_FEVER_TIME, open<SelectChoiceResult::Builder>},
    {GameDef::SKIT_DIALOG_TYPE_ITEM_GET, open<SelectChoiceResult::Builder>},
    {GameDef::SKIT_DIALOG_TYPE_UNLOCK_AREA, open<SelectChoiceResult::Builder>},
    {GameDef::SKIT_DIALOG_TYPE_AREA_CLEAR, open<EventTower::ClearResult::Builder>},
    {GameDef::SKIT_DIALOG_TYPE_ITEM_GET_TUTORIAL, openPrizes},
};

void ShowDialog(Director& d, int64_t id) {
    auto* dialog = skitOf(d).skit_dialog.find([&](auto& one) { return one && one->id == id; });
    if (!dialog) return logWarning("SkitDialogs Data is null.");
    for (auto& row : kDialogs)
        if (row.type == (*dialog)->type) row.open(d, *dialog);
}

// ---- Panels

Ref<SSvSkitLeagueEnd> leagueEndOf(const Director& d) {
    auto end = skitOf(d).league_end;
    if (!end) logWarning("SSvSkitLeagueEnd is Null.");
    return end;
}

Ref<SSvSkitLeagueAward> awardOf(const SSvSkitLeagueEnd& end, int64_t role) {
    switch (role) {
        case GameDef::SKIT_ROLL_LEAGUE_TOP_GOAL_PLAYER: return end.goal;
        case GameDef::SKIT_ROLL_LEAGUE_TOP_ASSIST_PLAYER: return end.assist;
        case GameDef::SKIT_ROLL_LEAGUE_MOM_PLAYER: return end.mvp;
        default: return end.best11_list.get(int(role) - GameDef::SKIT_ROLL_LEAGUE_BEST11_1);
    }
}

// Its fields: whether the panel with the award is shown, the role of the player who gets it, and whether he comes on the stage.
bool ShowAwardDetail(Director& d, const Line& line) {
    if (!line.isOn(1)) {
        PanelAward(d.mPanelRoot, nullptr);
        return kGoesOn;
    }
    auto end = leagueEndOf(d);
    if (!end) return kGoesOn;
    auto award = awardOf(*end, line.number(2));
    if (!existsOrWarns(award, "ShowAwardDetail CmdArg is Illegal.")) return kGoesOn;
    PanelAward(d.mPanelRoot, award);
    if (!line.isOn(3)) return kGoesOn;
    return d.Enter(kLeft, line.number(2));
}

// ---- The table

using D = Director;
using L = Line;
using S = Script;

// Its fields: who stands on the left, who on the right, two that nobody reads, and the message.
bool Message(D& d, const L& l) {
    constexpr int kSize = 6;  // with the name of the command
    if (l.size() < kSize) return kGoesOn;
    bool showsPeople = l.text(0) != "MSG_ONLY";
    d.ExecSetText(l.number(1), l.number(2), l.number(5), showsPeople);
    return kWaits;
}

bool SetActive(D& d, const L& l) {
    auto actor = d.Actor(l.number(1));
    bool isIn = l.number(2) == 0;  // 0 means yes in scripts, and so does 00, which isOn() wouldn't take
    if (actor) actor->Fade(isIn);
    return kGoesOn;
}

bool SetPose(D& d, const L& l) {
    auto actor = d.Actor(l.number(1));
    if (actor) actor->SetPose(Define::Pose(l.number(2)));
    return kGoesOn;
}

bool SetMusic(D& d, const L& l) {
    constexpr int kStop = 1;
    d.SetBGM(l.text(1), l.number(2) != kStop);
    return kGoesOn;
}

// Scripts may hold all of these. Each has its name, the kinds of its fields, what it does when its turn comes, and what it does
// before the script plays. Those without a function do nothing.
// clang-format off
constexpr Command kCommands[] = {
    {"ACTIVE", "il", SetActive},
    {"AWARD", "ii"},
    {"AWARD_DETAIL", "sis", ShowAwardDetail},
    {"BEST_11", "i"},
    {"BEST_11_FRAME", "i"},
    {"BGIMG", "t", [](D& d, const L& l) { d.SetBG(l.text(1)); return kGoesOn; },
        [](S& s, const L& l) { s.AddBG(l.text(1)); }},
    {"BGM", "ti", SetMusic, [](S& s, const L& l) { s.AddBGM(l.text(1)); }},
    {"CALL_SCENE", "tiii"},
    // Asks the screen below for something.
    {"CL_REQ", "i", [](D& d, const L& l) { return d.Request(l.number(1)); }},
    {"DIALOG", "ii", [](D& d, const L& l) { ShowDialog(d, l.number(1)); return kWaits; }},
    {"EFFECT", "ts", [](D& d, const L& l) { d.ShowEffect(l.text(1), l.isOn(2)); return kGoesOn; },
        [](S& s, const L& l) { s.files.insert(l.text(1) + ".prefab", "EFFECT"); }},
    {"END", "", [](D& d, const L&) { return d.End(); }},
    {"FLASH", "iii"},
    {"FORMATION", "s", [](D& d, const L& l) { PanelBest11(d.mPanelRoot, l.isOn(1) ? leagueEndOf(d) : nullptr); return kGoesOn; },
        [](S& s, const L&) { s.files.insert("lawn.png", "LAWN"); }},
    // Goes to the label if the server says this of the club.
    {"GOIF", "iit", [](D& d, const L& l) { if (d.script().IfVarList(l.number(1), l.number(2))) d.Jump(l.text(3)); return kGoesOn; }},
    // Goes to the label if this was the latest answer.
    {"GOSL", "tt", [](D& d, const L& l) { if (d.isLatestAnswer(l.text(2))) d.Jump(l.text(1)); return kGoesOn; }},
    {"GOTO", "t", [](D& d, const L& l) { d.Jump(l.text(1)); return kGoesOn; }},
    {"ITEM", "ti", [](D& d, const L& l) { d.ShowItem(l.text(1), Define::Position(l.number(2))); return kGoesOn; },
        [](S& s, const L& l) { s.files.insert(l.text(1) + ".png", "ITEM"); }},
    {"ITEM_CLEAR", "", [](D& d, const L&) { d.HideItems(); return kGoesOn; }},
    {"LABEL", "t", nullptr, [](S& s, const L& l) { s.labels.insert(l.text(1), s.lines.size()); }},
    {"MISSION", "s", [](D& d, const L& l) { PanelMissionReport(d.mPanelRoot, l.isOn(1) ? leagueEndOf(d) : nullptr); return kGoesOn; }},
    {"MONTH_BEGIN", "", [](D& d, const L&) { return d.ShowMonth(); }, [](S& s, const L&) { s.hasMonthBegin = true; }},
    {"MONTH_TOPIC", "s", [](D& d, const L& l) { PanelMonthTopic(d.mPanelRoot, l.isOn(1) ? skitOf(d).month_topic_list : nullptr); return kWaits; }},
    {"MOVE", "iii"},
    {"MSG", "iiiii", Message},
    {"MSG_OFF", "", [](D& d, const L&) { d.SetActiveMessagePanel(false); return kGoesOn; }},
    {"MSG_ONLY", "iiiii", Message},
    {"MSG_SHOUT", "iiiii", Message},
    {"MSG_SOLO", "iiiii", Message},
    {"MSG_THINK", "iiiii", Message},
    {"PICKUP", "", [](D& d, const L&) { ShowPickup(d); return kWaits; }},
    {"POSE", "il", SetPose},
    {"PVPCSINFO", "", [](D& d, const L&) { ShowPvPCSInfo(d); return kWaits; }},
    {"PVPCS_VOTE_RESULT", "", [](D& d, const L&) { ShowVoteResult(d); return kWaits; }},
    {"RANKING", "", [](D& d, const L&) { ShowRanking(d); return kWaits; }},
    {"REWARD", "i", [](D& d, const L& l) { ShowReward(d, int(l.number(1))); return kWaits; }},
    {"SE", "t", [](D&, const L& l) { Palvo::Sound::PalvoSound::Play("se_sys", l.text(1)); return kGoesOn; }},
    {"SELECT", "ii", [](D& d, const L& l) { return d.Select(l); }},
    {"SELECT_CHOICE", "ttttt", [](D& d, const L& l) { return d.SelectChoice(l); }},
    {"SHAKE", "ii"},
    {"SKIP", "ii", nullptr, [](S& s, const L& l) { s.AddSkip(l.number(1), l.number(2)); }},
    {"SKIP_DISABLE", "", nullptr, [](S& s, const L&) { s.SkipDisabled = true; }},
    // Each SUMMARY line is a page. The line of the first page opens them all.
    {"SUMMARY", "iiit", [](D& d, const L& l) { return l.text(1) == "1" && d.ShowSummary(); },
        [](S& s, const L& l) { s.AddSummary({l.number(1), s.GetMessage(l.number(2)), s.GetMessage(l.number(3)), l.text(4) + ".png"}); }},
    {"TROPHY", "ii", [](D& d, const L& l) { d.ShowTrophy(l.number(1), l.number(2)); return kGoesOn; },
        [](S& s, const L& l) { s.files.insert(AbName::Drama::Trophy(l.number(2)), "PREFAB"); }},
    {"WAIT", "i", [](D& d, const L& l) { return d.Wait(l.number(1)); }},
};
// clang-format on

}  // namespace

const Command* findCommand(std::string_view name) {
    for (auto& command : kCommands)
        if (command.name == name) return &command;
    return nullptr;
}

// The last line is empty where a script ends with a line feed.
void AssertCmd(const Array<String>& lines) {
    for (int i = 0; i + 1 < lines.size(); ++i)
        if (Line(lines[i]).text(0).empty())
            logWarning(Format::text("[DramaCmd]不正なコマンド行です. Row:{0} Line:{1}", i, lines[i]));
}

}  // namespace Palvo::Base::Drama
