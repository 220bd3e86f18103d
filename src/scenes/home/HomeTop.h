#pragma once

#include "api/ByMode.h"
#include "model/HomeResponse.h"
#include "model/open/Home.h"
#include "scenes/home/BgEffects.h"
#include "scenes/home/HomeBtnView.h"
#include "scenes/home/Secretary.h"
#include "scenes/home/Speech.h"
#include "scenes/home/Versus.h"
#include "shell/scene/Screen.h"
#include "widgets/BannerView.h"
#include "widgets/Icon.h"

namespace Palvo::Base::Drama {
class Director;
}

namespace Palvo::Scenes::HomeTop {

// The league, and how the club stands in it.
struct TeamRank : Component, OwnLook {
    void Dress() override;
    void Show(int place);  // 0 shows none

    ELEMENT(Common::UI::Icon, mJoinLeagueLogo);
    ELEMENT(Image, mMedal);  // for the first three
    ELEMENT(Label, mMedalTxt);
    ELEMENT(Label, mRankTxt);
    ELEMENT(Button, mLeagueButton, text("home_league_ranking"), icon("list-ol"));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(BgEffects, mEffectParent, behind);
    ELEMENT(Secretary, mSecretary, behind);
    ELEMENT(TeamRank, mTeamRank, top);
    ELEMENT(Speech, mSpeech, top);
    ELEMENT(Node, mSecretaryViewport, bottom, span(.45f), tall(122));  // empty: the secretary is seen there, beside the banner
    ELEMENT(BannerView, mBannerGo, bottom, span(.55f));
    ELEMENT(HomeBtnView, mBtnMission, text("home_mission"), bottom, tile, span(.14f), icon("check-square-o"));
    ELEMENT(HomeBtnView, mBtnInfo, text("global_menu_notification"), bottom, tile, span(.14f), icon("info"));
    ELEMENT(HomeBtnView, mBtnPresent, text("home_present"), bottom, tile, span(.14f), icon("gift"));
    ELEMENT(HomeBtnView, mBtnExchange, text("home_exchange_shop"), bottom, tile, span(.14f), icon("exchange"));
    ELEMENT(HomeBtnView, mBtnPanelMission, text("home_panel_mission"), bottom, tile, span(.14f), icon("th"));
    ELEMENT(HomeBtnView, mBtnBeginnerMission, text("home_beginner_mission"), bottom, tile, span(.14f), icon("graduation-cap"));
    ELEMENT(HomeBtnView, mBtnBonus, text("home_bonus"), bottom, tile, icon("line-chart"), span(.14f));
    ELEMENT(HomeBtnView, mCalendarIcon, text("home_calendar"), bottom, entry, filled, span(.6f), icon("calendar"));
    ELEMENT(HomeBtnView, mBtnModeChange, text("home_other_career"), bottom, entry, icon("exchange"), span(.4f));
    ELEMENT(HomeBtnView, mPvPIcon, text("home_pvp"), bottom, tile, icon("bolt"));
    ELEMENT(HomeBtnView, mEventIcon, text("home_event"), bottom, tile, icon("calendar"));
    ELEMENT(HomeBtnView, mRoomIcon, text("home_room_match"), bottom, tile, icon("comments"));
    ELEMENT(HomeBtnView, mPicUpIcon, text("home_pickup"), bottom, tile, icon("star"));
};

// Its buttons are in HomeButtons.cpp, what is due when the player comes home in HomeEvents.cpp, the tutorials in
// HomeTutorials.cpp.
class Scene : public Screen<Builder, View> {
public:
    HomeResponseBase& GetResponseCache() const { return *mResponseCache; }
    View& getView() const { return *mView; }
    Ref<HttpRequest::SSvGameGuide> mGuide;  // explains this screen to who is new; none once it has been told

    void UpdateBadges();
    void UpdateSpeech();
    void OpenCalendar();
    static void SetGameMode(GameMode::Mode mode);  // changes the career, and goes to its home screen
    void StopEvents() { mEvents.Stop(); }          // what has not been shown yet comes with the next visit
    Versus versus() const;                         // leads to the matches against others
    // Leads to what the server names by a type and a value; none while that is locked.
    Callback<> destination(
        int type, int64_t value, const String& url = {}, const Ref<HttpRequest::SSvSkitInfo>& story = {}) const;
    // Whether login bonuses are shown without the window about their prizes.
    bool IsSkipLoginRewardDetail() const { return mBuilder->mIsSkipLoginRewardDetail; }
    Routine PlayHomeDrama(Ref<HttpRequest::SSvSkitInfo> skit);

private:
    void Load() override;
    void Show() override;
    void OnStartControl() override;
    void OnNextScene() override;
    void OnBack2PreviousScene() override;

    void ShowLeague();
    void ShowButtons();
    void ShowBanners();
    Routine Greet();         // while it runs, nobody can tap the rest of the screen
    Routine EventManager();  // shows whatever is due when the player comes home
    Routine Tutorial();
    Routine CoAutoScheduling() override;
    void OnCLRequest(Palvo::Base::Drama::Director& director, int request);  // a story asks to point at something

    Ref<HomeResponseBase> mResponseCache;
    RunningRoutine mEvents;  // Greet(), while it runs
};

void TakeOver(const HomeResponseBase& home);  // lets the whole game know what the home screen was told

}  // namespace Palvo::Scenes::HomeTop
