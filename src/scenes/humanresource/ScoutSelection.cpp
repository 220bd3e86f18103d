// The players whom the club's scouts or agent have found.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "api/Scout.h"
#include "api/SecondMode.h"
#include "api/Tutorial.h"
#include "api/ZIzavHumanRsrc.h"
#include "api/ZIzavTutorial.h"
#include "engine/ui/Kit.h"
#include "engine/ui/ListView.h"
#include "model/Context2.h"
#include "model/ReplyModel.h"
#include "model/Tutorial.h"
#include "model/UniformSetting.h"
#include "model/ext/Cards.h"
#include "model/open/Development.h"
#include "model/open/SecondCareer.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "scenes/humanresource/AthleteDetails.h"
#include "scenes/humanresource/Staff.h"
#include "shell/Guide.h"
#include "shell/Resource.h"
#include "shell/StepFlow.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/Buttons.h"
#include "ui/Sound.h"
#include "widgets/Marks.h"

namespace Palvo::Scenes::ScoutSelection {
namespace {

using namespace HttpRequest;
using Card = PlayerDetailShield;
using PALVO::Server::Define::GameDef;
namespace MainTutorial = Base::Tutorial::Manager;
namespace SecondTutorial = Base::Tutorial::ZIzav::Manager;

// The chapter of each career's tutorial that plays on this screen.
constexpr int kTutorialPhase = 14, kSecondTutorialPhase = 7;

Card::DisplayMode gDispMode = Card::MixMode;  // kept from visit to visit

// A number below what it counts. Elements whose names end in 2Step are such figures.
struct Figure : Component, OwnLook {
    ELEMENT(Label, mLabelTxt);
    ELEMENT(Label, mValueTxt);

    void Dress() override;
    // `label` is a key that goes through T, while `value` is shown as it is, so callers translate
    // it first.
    void Set(const char* label, const String& value) {
        mLabelTxt->SetText(T(label));
        mValueTxt->SetText(value);
    }
};

struct InfoPanel : Component, OwnLook {
    ELEMENT(Node, mAgent);
    ELEMENT(Label, mAgentNameTxt);
    ELEMENT(Marks, mAgentStars);
    ELEMENT(Figure, mScoutLv2Step);
    ELEMENT(Figure, mPeriod);
    ELEMENT(Figure, mListUp2Step);
    ELEMENT(Figure, mAcquirable2Step);
    ELEMENT(Button, mScoutLvDetailBtn, text("player_scout_context_detail_btn"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTitle, text("scout_sel_player_list"));
    ELEMENT(InfoPanel, mScoutPanel, top);
    ELEMENT(List<AthleteDetails>, mScrollRect, text("player_scout_no_item"), icon("user"));
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"), heading);
};

// A player together with the scout who found him, since the agreement window needs both.
// candidates() lets in only players with details, so the code that gets a Candidate reads
// player_detail without a test.
struct Candidate {
    Ref<SSvScout> mScout;
    Ref<SSvScoutPlayer> mPlayer;
    // A player with any other status stays in the list, but a tap on him does nothing and the
    // guides don't point at him.
    bool canBeSigned() const { return mPlayer->status == 0; }
};

// The main tutorial is tested before the career, as the main career's own request would otherwise
// be sent during it. Load reads the replies of all four as ListReply.
Ref<RORUR::Http::Request> listRequest() {
    if (MainTutorial::IsTutorial()) return Tutorial::TutorialHRPlayerScoutListViewRequest::Create();
    if (GameMode::isMainCareer()) return HumanRsrc::HRPlayerScoutListViewRequest::Create();
    if (SecondTutorial::IsTutorial()) return ZIzavTutorial::ZIzavTutorialHRPlayerScoutListViewRequest::Create();
    return ZIzavHumanRsrc::ZIzavHRPlayerScoutListViewRequest::Create();
}

// The list, the state of the sort button and the sort window all ask here, so they can't disagree
// about the mode.
SortFilter::Mode sortMode() { return GameMode::isMainCareer() ? SortFilter::Mode::KLDJinji : SortFilter::Mode::ZIzavJinji; }

// Load gets the reply, Show builds mCandidates from it, and a tap on a row opens the agreement
// window. That window leaves its result in this screen's builder, where OnResumeScene finds it,
// and Signed then brings the reply and the rows up to date. Whatever must outlive the scene is
// kept in mBuilder: the place in the list, the state of the agent's window, the passed tutorial
// and the cached reply. Its fields with OneTime in their names are emptied as they are read.
class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        // Back, tabs and menu go off together, so that none of them leads out of a tutorial
        // halfway.
        bool canLeave = !Staff::IsAnyTutorial();
        settings.back = canLeave;
        settings.tabs = canLeave;
        settings.menu = canLeave;
    }

    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        // Takes the reply that Signed left behind, and then no request is needed. The cache is
        // emptied at once, so a later visit asks the server again unless another signing has
        // filled it.
        mReply = std::exchange(mBuilder->mOneTimeResponseCache, nullptr);
        if (mReply) return;
        AddJob(listRequest(), [this](auto reply) {
            ApplyReply(*reply);
            mReply = ReplyAs<ListReply>(reply);
        });
    }

    void Show() override {
        mView->mSortBtn->SetOnClick(bind(this, &Scene::OnSortBtnClick));
        mView->mSwitchBtn->onClick = bind(this, &Scene::InfoChangeClick);
        auto& detail = mView->mScoutPanel->mScoutLvDetailBtn;
        detail->onClick = bind(this, &Scene::OnScoutLvDetailBtnClick);
        // The button tells of the scouts in the main career, and in the second of the agent, if there is one.
        bool hasDetail = GameMode::isMainCareer() || mReply->agent_info;
        detail->SetInteractable(hasDetail && !MainTutorial::IsTutorial());
        ShowList();
        mView->mScrollRect->Keep(mBuilder->mPlace);
        Welcome();

        // Whoever comes back from a player in the agent's window finds that window again.
        bool wasWithAgent = std::exchange(mBuilder->mBackContentList, false);
        if (wasWithAgent) ReopenAgent();

        if (Staff::IsAnyTutorial()) {
            mView->StartRoutine(TutorialFlow());
        } else if (GameMode::isMainCareer()) {  // the guide explains the scouts of this career
            // Taken out of the reply and not just read, because Signed may cache this same reply.
            // With the guide still in it, the guide would play again when the page reopens.
            auto guide = std::exchange(mReply->guide, nullptr);
            mView->StartRoutine(PlayGuide(guide, Highlight()));
        }
    }

    void OnNextScene() override {
        Staff::KeepPlaceOnlyFor(AthleteDevelopmentTop2pt2::Builder::kSceneId, mBuilder->mPlace);
        Screen::OnNextScene();
    }

    // ---- The list

    // Leaves out players without details, by which they are sorted and shown.
    Array<Candidate> candidates() const {
        // Sorting is done scout by scout. With two scouts, all players of the first would come
        // before those of the second, whatever the order chosen.
        Array<Candidate> found(0);
        for (auto& scout : mReply->scout_list) {
            auto known = scout->lineup_list.where([](auto& player) { return bool(player->player_detail); });
            for (auto& player : GetSortList(known, sortMode())) found.add({scout, player});
        }
        return found;
    }

    // Also runs when the sort window closes. The array is built anew, as the order and the choice
    // of players may have changed, and UpdateInfo comes last because it prints the size of
    // mCandidates.
    void ShowList() {
        mCandidates = candidates();
        mView->mScrollRect.Show(mCandidates, bind(this, &Scene::Fill));
        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(sortMode()));
        UpdateInfo();
    }

    void Fill(AthleteDetails& row, Candidate& candidate) {
        row.PopulateData(*candidate.mPlayer, gDispMode, UniformSettingGroup(mReply->uniform));
        // The candidate is captured by value: Signed clears and refills mCandidates, and a
        // reference into it would be left dangling.
        row.SetOnClick(bind(this, [this, candidate] { OnAquiredBtnClick(candidate); }));
    }

    void UpdateInfo() {
        auto& panel = *mView->mScoutPanel;
        // A reply without scout_info gets an empty one, so that the figures below can be set
        // without further tests.
        auto info = mReply->scout_info ? mReply->scout_info : New<SSvScoutInfo>();
        auto& agent = mReply->agent_info;
        bool isSecond = !GameMode::isMainCareer();

        // The scout's level and the agent take turns: with an agent in the reply, his name, stars
        // and period are shown instead of the level.
        panel.mScoutLv2Step->SetActive(!agent);
        panel.mScoutLv2Step->Set("scout_sel_scout_lv_lbl", T("scout_sel_scout_lv_val", info->level));
        panel.mListUp2Step->Set(
            "scout_sel_list_up_lbl", T(isSecond ? "scout_sel_zizav_list_up_val" : "scout_sel_list_up_val", mCandidates.size()));
        // The first number is what is left and the second the limit: if max_gain_num is 5 and
        // now_gain_num is 2, the text gets 3 and 5.
        panel.mAcquirable2Step->Set(
            "scout_sel_acquirable_lbl", T(isSecond ? "scout_sel_zizav_acquirable_val" : "scout_sel_acquirable_val",
                                            info->max_gain_num - info->now_gain_num, info->max_gain_num));

        // These two are set before the return, so that they are hidden without an agent, whose
        // fields can't be read then.
        panel.mAgent->SetActive(bool(agent));
        panel.mPeriod->SetActive(bool(agent));
        if (!agent) return;
        panel.mAgentNameTxt->SetText(agent->name);
        panel.mAgentStars->Set("star", {agent->rarity, palette::kGold});
        panel.mPeriod->Set("scout_sel_agent_period", agent->str_term);
    }

    void InfoChangeClick() {
        DaskExtensions::DissolveScreen();
        Array<Card::DisplayMode> modes = {Card::MixMode, Card::ConditionGradeRank, Card::Tactics, Card::NationalFlag};
        if (Context2::IsEnableClubTeam()) modes.add(Card::Club);
        // Steps to the next mode and from the last back to the first: with four modes, index 3
        // gives (3 + 1) % 4 = 0. The Club mode joins the round only if club teams are enabled.
        gDispMode = modes[(modes.indexOf(gDispMode) + 1) % modes.size()];
        // A refresh is enough, since the mode changes what the rows show but not which rows there
        // are or their order.
        mView->mScrollRect->Refresh();
    }

    void OnSortBtnClick() {
        auto window = New<SortWindow::Builder>();
        window->mList = sortMode();
        // The list can be filtered by the countries, clubs and abilities of these players. There is only one scout at present.
        if (auto first = mReply->scout_list.get(0))
            for (auto& player : first->lineup_list)
                if (player->player_detail) window->mPlayerList.add(ExtToPlayerDetail(player->player_detail));
        // The callback has no use for its argument: ShowList sorts by sortMode() again, and that
        // brings in what was chosen in the window.
        window->mCloseCb = bind(this, [this](const SortWindow::CloseBuilder&) { ShowList(); });
        window->AddScene();
    }

    // ---- Who scouts

    void OnScoutLvDetailBtnClick() {
        if (!GameMode::isMainCareer()) return OpenAgent();
        auto window = New<ScoutLevel::Builder>();
        if (mReply->scout_info) window->mExpects = mReply->scout_info->expect;
        window->AddScene();
    }

    // Show turns the button off in the second career if the reply has no agent_info, so a tap gets
    // here only with an agent to show.
    void OpenAgent() { AgentWindow()->AddScene(); }

    // Opens the window with the tab and the line-up that its callbacks stored in the builder. Show
    // calls this only if mBackContentList was set, and clears that mark first, so the window
    // reopens once.
    void ReopenAgent() {
        auto window = AgentWindow();
        window->mBackScene = true;
        window->mTabDat = mBuilder->mLinapTab;
        window->mBackLineup_list = mBuilder->mBackLineup_list;
        window->AddScene();
    }

    Ref<ZIzavAgentDetails::Builder> AgentWindow() {
        auto window = New<ZIzavAgentDetails::Builder>();
        window->mSSvZMAgentInfo = mReply->agent_info;

        // When the user leaves by a player of the agent's line-up, the builder keeps what the window needs to open again.
        window->mOnClickedCb = unbound([page = mBuilder] { page->mBackContentList = true; });
        // Captures the builder and not `this`, as do the callbacks around it. What they note is
        // read by the Show of a later scene, when this one may be gone.
        window->mContentListTab = unbound([page = mBuilder](int tab) { page->mLinapTab = tab; });
        window->mBackLineup_listSave =
            unbound([page = mBuilder](const Array<Ref<SSvPlayerDetailDisplay>>& lineup) { page->mBackLineup_list = lineup; });
        return window;
    }

    // ---- Signing

    void OnAquiredBtnClick(const Candidate& candidate) {
        if (!candidate.canBeSigned()) return;
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);
        auto window = New<ScoutAgreementDetail::Builder>();
        window->mScout = candidate.mScout;
        window->mScoutPlayer = candidate.mPlayer;
        window->mUniform = UniformSettingGroup(mReply->uniform).GetDefaultOrGk(candidate.mPlayer->player_detail->pd_id);
        window->AddScene();
    }

    // The result is null unless a player was signed, so coming back from a window that was merely
    // closed changes nothing. Taking it out of the builder keeps a later return from handling it
    // twice.
    void OnResumeScene() override {
        auto result = std::exchange(mBuilder->mOneTimeRsltResponse, nullptr);
        if (result) mView->StartRoutine(Signed(result));
    }

    // The result is passed by value, so that the coroutine holds it across its waits. The reply
    // has to be updated first, because candidates() and UpdateInfo read from it.
    Routine Signed(Ref<HumanRsrc::HRPlayerScoutExecResponse> result) {
        // Only these two fields are replaced after a signing. The agent, the kits and the rest of
        // the reply stay as they were loaded.
        mReply->scout_list = result->scout_list;
        mReply->scout_info = result->scout_info;
        mBuilder->mOneTimeResponseCache = mReply;  // the page opens with it again after the story of the signing

        // The list holds this array. With another one it would fade in anew, only to show one more stamp.
        mCandidates.clear();
        mCandidates.addAll(candidates());
        mView->mScrollRect->Refresh();
        UpdateInfo();

        if (MainTutorial::IsTutorial()) co_return MainTutorial::StepNext();
        // Beyond the line above, any tutorial left is the second career's. Both tutorials end the
        // routine here, so no money is counted and neither story nor dialog follows.
        if (Staff::IsAnyTutorial()) co_return SecondTutorial::NextSubState();
        // Awaited, so that the story or the dialog starts only after the money has been counted.
        co_await Util::Resource::CountMoney(result->resource);
        if (result->skit) Staff::TellSigning(result->skit);
        else Welcome();
    }

    // Says who has signed: at once, or when this screen opens again after the story of his signing.
    void Welcome() {
        // Null on an ordinary visit, and then nothing is said. Emptying the field makes sure that
        // each signing is announced once.
        auto player = std::exchange(mBuilder->mOneTimeRsltDetail, nullptr);
        if (player) QuickDialog(T("player_scout_aquired_dialog", player->name));
    }

    // ---- Guides

    Routine TutorialFlow() {
        // The mark is in the builder, so a scene opened again with the same builder doesn't repeat
        // the story.
        if (mBuilder->mPassedTutorial) co_return;
        constexpr float kPause = .7f;  // seconds, unless a tap ends it
        co_await StepFlow::WaitTap(kPause);
        auto skit =
            GameMode::isMainCareer() ? MainTutorial::GetSkit(kTutorialPhase) : SecondTutorial::GetSkit(kSecondTutorialPhase);
        co_await TellStory(skit, Highlight());
        // Set only after the story has been told to its end: if the routine is cut short before,
        // the next visit tells it again.
        mBuilder->mPassedTutorial = true;
    }

    // Tells a story which element to point at for the number it sends. The tutorial and the guide
    // share it. The row of a player is looked up when the request comes, so it fits the list as it
    // is at that moment.
    Palvo::Base::Drama::onRequest Highlight() {
        return PointsAt(*this, [this](int request) -> Node* {
            if (request == GameDef::SKIT_CL_FLAG_SCOUT_LV) return mView->mScoutPanel->mScoutLv2Step.node();
            if (request == GameDef::SKIT_CL_FLAG_ZIZAV_SCOUT_AGENT) return mView->mScoutPanel.node();
            if (request == GameDef::SKIT_CL_FLAG_SCOUT_PLAYER) return FirstOpenRow();
            return Palvo::Base::Drama::LogUnknownRequest(request, "スカウトでは");
        });
    }

    // The first player in sight who can still be signed.
    Node* FirstOpenRow() const {
        for (int i = 0; i < mCandidates.size(); ++i) {
            // Null for a player whose row isn't in sight, and he is passed over even if he can be
            // signed.
            auto* row = mView->mScrollRect.row(i);
            if (row && mCandidates[i].canBeSigned()) return &row->node();
        }
        if (mCandidates.empty()) logError("スカウト選手が0件のため, 強調表示できません");
        else logError("スカウト可能な選手が存在しないため, 強調表示できません");
        return nullptr;
    }

    // Set by Load and changed in place by Signed, which also puts it into the builder's cache.
    // Both then point to the same object.
    Ref<ListReply> mReply;
    // In the order of the rows: FirstOpenRow uses one index for both.
    Array<Candidate> mCandidates;
};

// ---- Looks

void Figure::Dress() {
    using namespace engine::kit;
    put(column(node(), {.x = 4}, 0, kCenter), mLabelTxt, mValueTxt);
    say(mLabelTxt, 20, kSoft, kCenter, kRegular);
    say(mValueTxt, 34, kGold);
}

void InfoPanel::Dress() {
    using namespace engine::kit;
    plate(row(node(), {.x = 12, .y = 12}, 4));
    // All parts get their place here, though they aren't all seen together: UpdateInfo shows
    // either the scout's level or the agent with his period. Since each may grow, those that
    // remain share the width.
    put(node(), mAgent, mScoutLv2Step, mPeriod, mListUp2Step, mAcquirable2Step, mScoutLvDetailBtn);
    column(*mAgent.node(), {}, 2, kCenter);
    put(*mAgent.node(), mAgentNameTxt, mAgentStars);
    room(*mAgent.node(), {.width = 170, .growX = 1});
    say(mAgentNameTxt, 26);
    for (auto* figure : {&mScoutLv2Step, &mPeriod, &mListUp2Step, &mAcquirable2Step})
        room(*figure->node(), {.width = 130, .growX = 1});
    face(mScoutLvDetailBtn, "info-circle");
}

SCREEN("Prefabs/HumanResources/scout_acquire_free_v20", .tab = Header::Scout)

}  // namespace
}  // namespace Palvo::Scenes::ScoutSelection
