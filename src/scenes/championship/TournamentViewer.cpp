// For developers: the whole bracket of a final on a plain sheet, and a key that saves its picture.
#include "api/Dbg.h"
#include "api/MatchTeam.h"
#include "engine/Window.h"
#include "engine/ui/Kit.h"
#include "model/open/Tools.h"
#include "scenes/championship/Bracket.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

#include <filesystem>

namespace Palvo::Scenes::TournamentViewer {
namespace {

using namespace MatchPvP::TROVEX;
using namespace HttpRequest::Dbg;

constexpr int kMostInOneTree = 16;
constexpr const char* kFolder = "../../ScreenShot";  // from the current folder

struct View : DaskExtensions::ViewBase, Typist {
    ELEMENT(Label, mTtlText);
    ELEMENT(Label, mDescText, note, top);
    ELEMENT(Node, mSheet);
    ELEMENT(MatchOverallInfo::TournamentMap, mTournamentList64, in(mSheet));
    ELEMENT(TournamentList, mTournamentList, in(mSheet));

    Callback<> mOnClickScreenShot;
    Rect caret() const override { return mTtlText.node()->rect(); }  // anywhere: no letters come without a caret
    void OnType(const String& text) override {
        if (text.lower() == "s") mOnClickScreenShot();
    }
    void OnKey(Key key) override {
        if (key == Key::Back) mBack2PreviousSceneCb();
    }
    void OnLeave() override {}  // there is nothing to end: OnFrame() takes the keys back
    void OnFrame() override {
        Input::SetTypist(this);  // in each frame, since a tap elsewhere ends the typing
        if (mTournamentList64.node()->active()) FitSheet(*mTournamentList64->mScrollRect);
    }
    // Makes the bracket so small that all of it is in the picture.
    static void FitSheet(ScrollRect& window) {
        Rect room = window.node().rect();
        Rect sheet = window.content()->rect();
        if (sheet.width <= 0 || sheet.height <= 0) return;
        float scale = std::min(room.width / sheet.width, room.height / sheet.height);
        if (scale > 0) window.content()->SetLocalScale({scale, scale, 1});
    }
    void OnDisable() override {
        Input::SetTypist(nullptr);
        ViewBase::OnDisable();
    }
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(DbgPvPCSFinalTournamentNoLoginRequest::Create(mBuilder->mEventGroupId),
            [this](auto reply) { mResponseCache = reply; });
        AddJobLoadBgmNPlay(AbName::BGM::TROVEX);
    }

    void Show() override {
        auto& reply = *mResponseCache;
        auto& division = reply.cs_info->division_info;
        bool is64 = reply.join_team_list.size() > kMostInOneTree;
        mView->mTtlText->SetText(Format::text("{0}: {1} {2}決勝トーナメント", mBuilder->mEventGroupId,
            reply.cs_info->cs_name_short, division ? division->name : String("")));
        mView->mDescText->SetText(
            Format::text("画面解像度を{0}に設定 / Sキーで撮影 / Escキーでタイトル画面へ", is64 ? "1200×3000" : "750×1550"));
        mView->mOnClickScreenShot = bind(this, [this] { OnClickScreenShot(); });

        TournamentList::Builder bracket{reply.join_team_list, reply.tournament_result_list};
        bracket.mGetTeamBtnArg = unbound([voteInfos = reply.vote_info_list](const JoinTeam& team) {
            return TournamentList::TeamBtnArg{.mRankStr = RankOf(VoteInfoOf(voteInfos, team->team_idx))};
        });
        mView->mTournamentList64->SetActive(is64);
        mView->mTournamentList->SetActive(!is64);
        if (is64) mView->mTournamentList64->Show(bracket);
        else mView->mTournamentList->Show(bracket);
    }

    // If a developer had switched the menu off before, it stays so.
    void OnStartControl() override {
        Screen::OnStartControl();
        mHidesDebugMenu = DebugMenu::IsDebugMenuActive();
        if (mHidesDebugMenu) DebugMenu::SetDebugMenuActive(false);
    }

    void OnStopControl() override {
        if (mHidesDebugMenu) DebugMenu::SetDebugMenuActive(true);
        Screen::OnStopControl();
    }

    void ShowTexts(bool areShown) {
        mView->mTtlText->SetActive(areShown);
        mView->mDescText->SetActive(areShown);
    }

    Routine OnClickScreenShot() {
        // The texts are gone from the picture once a whole frame has been drawn without them.
        ShowTexts(false);
        co_await nextFrame();
        co_await endOfFrame();

        std::string path(Format::text("{0}/trovex_{1}.png", kFolder, mBuilder->mEventGroupId));
        std::error_code trouble;
        std::filesystem::create_directories(kFolder, trouble);
        bool existed = std::filesystem::exists(path, trouble);
        if (!engine::Window::savePicture(path)) logWarning("can't save ", path);
        else if (existed) logWarning("saved over the earlier ", path);
        else logInfo("saved ", path);
        ShowTexts(true);
    }

    Ref<DbgPvPCSFinalTournamentNoLoginResponse> mResponseCache;
    bool mHidesDebugMenu = false;
};

SCREEN("Prefabs/Match/match_former_information_PvP_trovex_for_web", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::TournamentViewer
