// The current section of a championship. The extended one has no play-off, and no shop.
#include "api/Championship.h"
#include "api/Views.h"
#include "model/features/Models.h"
#include "model/open/Pvp.h"
#include "scenes/championship/Sections.h"
#include "scenes/pvp/Panels.h"
#include "scenes/pvp/TimedScreen.h"
#include "shell/Guide.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::MatchPvP::TROVEX {
namespace {

using Shared::Match::SceneMode;

// Serves both championships. The register and match buttons have no text here, because ShowUI()
// chooses their words from the state of the section.
struct View : DaskExtensions::ViewBase {
    ELEMENT(EventBanner, mEvent, top);
    ELEMENT(Standing, mStanding);
    ELEMENT(MatchScoreTable, mScoreTbl);
    ELEMENT(Button, mQualifyRankingBtn, text("trovex_top_btn_qualify_ranking"), icon("list-ol"), entry, body);
    ELEMENT(Button, mRegisterDeckBtn, icon("users"), entry, body);
    ELEMENT(Node, mRegisterNoticeGo);
    ELEMENT(Label, mRegisterNoticeTxt, note, in(mRegisterNoticeGo));
    ELEMENT(Button, mShopBtn, text("trovex_top_btn_shop"), icon("shopping-cart"), entry, body);
    ELEMENT(Button, mMatchBtn, bottom, span(1), filled);
};

constexpr bool kMain = false, kExtended = true;  // for kIsExtend

// The page for both championships; the extended one goes without shop, deck registration and
// guide. Load() fetches mModel, Show() draws it and Reload() replaces it. mModel stays null if the
// bracket is to open at once or the section has no top page, so code that runs before ShowUI()
// must reckon with that.
template <class Builder, bool kIsExtend>
class SectionScene : public TimedScreen<Builder, View> {
    using Screen = TimedScreen<Builder, View>;
    using Screen::mBuilder, Screen::mView;

    Ref<RORUR::Http::Request> Request() const { return AskForTop(mBuilder->mSectionType, mBuilder->mEventId); }

    void Load() override {
        if (mBuilder->mSkipTROVEX) return;  // the bracket opens at once, and this page is not seen before the way back
        // The extended championship has the PvP music throughout, the main one only in QualifyPre:
        // its QualifyLast, for example, already plays TROVEX.
        this->AddJobLoadBgmNPlay(kIsExtend || mBuilder->mSectionType == QualifyPre ? AbName::BGM::PvP : AbName::BGM::TROVEX);
        // AskForTop() gives null for a section it doesn't know. Then no job is added, and the
        // empty mModel tells Show() so.
        if (auto request = Request()) this->AddJob(request, [this](auto reply) { mModel = New<TROVEXModel>(reply); });
    }

    // With the flag set, the base class's start is left out and the bracket opens instead. The
    // flag must be cleared before that, or the way back would lead into the bracket again.
    void _OnStartScene() override {
        if (!mBuilder->mSkipTROVEX) return Screen::_OnStartScene();
        mBuilder->mSkipTROVEX = false;  // whoever comes back from the bracket finds this page
        // Load() has asked for nothing in this case, so the bracket gets an empty mModel and has
        // to do with the event id and the type.
        auto bracket = OverallInfoOf();
        bracket->mType = OverallInfo::FinalT;
        bracket->ChangeScene();
    }

    void Show() override {
        constexpr int kLeadHome = 1;
        // Acts as if the server had sent a home flag of 1, so that the user is led away by the
        // usual path.
        if (!mModel) return void(ValidateHomeFlg(kLeadHome));  // the section has no page like this

        ShowUI();
        bool mayStay = ValidateHomeFlg(mModel->Data->home_flg);  // otherwise this tells the user, and leads him home
        if (mayStay && !kIsExtend) mView->StartRoutine(PlayGuide(mModel->Data->guide_regist_deck));
    }

    // The reply is kept in a local until its home flag has been checked. If the user has to leave,
    // the page keeps the old model and isn't redrawn.
    Routine Reload() override {
        auto model = New<TROVEXModel>(co_await this->Job(Request(), {.stays = true}));
        if (!ValidateHomeFlg(model->Data->home_flg)) co_return;
        mModel = model;
        ShowUI();
    }

    void ShowUI() {
        const HttpRequest::SSvTROVEX& top = *mModel->Data;
        if (!top.cs_info) return;
        const SSvPvPCSInfo& info = *top.cs_info;
        View& view = *mView;
        view.mEvent->Show(info, this->RefreshCallback());
        view.mStanding->Show(info);
        Array<int> scores = {top.points, top.win, top.draw, top.lose, top.total_diff, top.total_goal};
        // A cur_rank of 0 means no scores are passed, so the table gets an empty list and not six
        // zeros.
        view.mScoreTbl->Show(info.cur_rank ? scores : Array<int>());

        view.mQualifyRankingBtn->SetInteractable(info.flag_entry == 1);
        view.mQualifyRankingBtn->onClick = bind(this, [this] {
            auto ranking = OverallInfoOf();
            // True for Final and Playoff alone; from QualifyLast, for example, the overview opens
            // without this flag.
            ranking->mIsShowRankingViewForFinalT = mBuilder->mSectionType == Final || mBuilder->mSectionType == Playoff;
            ranking->ChangeScene();
        });

        bool takesPart = !HasSectionEnded(info) && info.flag_entry == 1;
        bool isOut = info.lose_section_type != 0;  // beaten in that section
        // All of this must hold: main championship, QualifyLast still running, user entered and
        // not beaten. Once lose_section_type is other than 0, the button goes, and the notice
        // below with it.
        bool mayRegister = !kIsExtend && info.section_type == QualifyLast && takesPart && !isOut;
        view.mRegisterDeckBtn->SetActive(mayRegister);
        view.mRegisterDeckBtn->SetText(
            T(top.is_edited_deck == 1 ? "trovex_top_btn_re_register_deck" : "trovex_top_btn_register_no_deck"));
        view.mRegisterDeckBtn->onClick = unbound([eventId = info.event_id] { EditFinalDeck(eventId); });

        // The notice needs one thing more than the button: a deck not yet edited. With
        // is_edited_deck at 1, the button stays with its other text and the notice is gone.
        view.mRegisterNoticeGo->SetActive(mayRegister && top.is_edited_deck != 1);
        view.mRegisterNoticeTxt->SetText(top.attention_wording);

        view.mShopBtn->SetActive(!kIsExtend);
        view.mShopBtn->onClick = unbound([eventId = mBuilder->mEventId] { OpenShop(eventId); });

        // Only somebody who takes part, and has no match left, can't tap the button.
        bool isDone = info.remain_match_num < 1 || isOut;
        view.mMatchBtn->SetText(T(IsTournament(info) ? "trovex_top_btn_tournament" : "arena_top_battle_label"));
        // With flag_entry 1, a running section that is no tournament and remain_match_num 0, all
        // three parts are false and the button is off. If the section has ended, takesPart is
        // false and the button works, whatever the number of matches left.
        view.mMatchBtn->SetInteractable(IsTournament(info) || !takesPart || !isDone);
        view.mMatchBtn->onClick = bind(this, [this] { OnClickMatch(); });
    }

    // The common start for the bracket, the ranking and the tournament; callers add what differs
    // before they open it.
    Ref<OverallInfo::Builder> OverallInfoOf() const {
        auto info = New<OverallInfo::Builder>();
        info->mModel = mModel;
        info->mEventId = mBuilder->mEventId;
        info->mIsTrovexExtend = kIsExtend;
        return info;
    }

    // Reads mModel at the time of the tap, so after a Reload() it follows the newer section. A
    // tournament goes to the overview, the two qualifying sections to their matches, and in any
    // other section the tap does nothing.
    void OnClickMatch() {
        const SSvPvPCSInfo& info = *mModel->Data->cs_info;
        if (IsTournament(info)) return OverallInfoOf()->ChangeScene();
        if (info.section_type != QualifyPre && info.section_type != QualifyLast) return;
        auto match = New<PvPMatchTop::Builder>();
        match->mSceneMode = info.section_type == QualifyPre ? SceneMode::PvPCSQualifyPre : SceneMode::PvPCSQualifyLast;
        match->mEventId = mBuilder->mEventId;
        match->mIsTrovexExtend = kIsExtend;
        match->ChangeScene();
    }

    Ref<TROVEXModel> mModel;
};

}  // namespace

namespace Top {
namespace {
using Scene = SectionScene<Builder, kMain>;
SCREEN("Prefabs/MatchPvP/pvp_trovex_top")
}  // namespace
}  // namespace Top

namespace ExtendTop {
namespace {
using Scene = SectionScene<Builder, kExtended>;
SCREEN("Prefabs/MatchPvP/pvp_trovex_extend_top")
}  // namespace
}  // namespace ExtendTop

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
