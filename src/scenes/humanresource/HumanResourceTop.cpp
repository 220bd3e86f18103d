// The hub of the club's people: players, managers, secretary, training abroad, loans, town and photo players.
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Menu.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "framework/ab/Manager.h"
#include "model/ApplyReply.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/open/Gacha.h"
#include "model/open/Growth.h"
#include "model/open/HumanResource.h"
#include "model/open/Options.h"
#include "model/open/Photo.h"
#include "model/open/Players.h"
#include "model/open/SecondCareer.h"
#include "model/open/Town.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/StepFlow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/CountDownTimer.h"
#include "widgets/HubEntry.h"

namespace Palvo::Scenes::HumanResourceTop {
namespace {

using namespace HttpRequest::HumanRsrc;
using PALVO::Server::Define::GameDef;
namespace Tutorial = Base::Tutorial::Manager;

constexpr int kPhotoLock = GameDef::MENU_LOCK_TYPE_DUMMY_18;  // closes the players made from photos
constexpr int kTutorialPhase = 13;                            // the number of the tutorial's story for this screen

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Shared::HubEntry, mBtnPlayerList);
    ELEMENT(Shared::HubEntry, mBtnManagerList);
    ELEMENT(Shared::HubEntry, mBtnSecretary);
    ELEMENT(Shared::HubEntry, mBtnLoan);    // training abroad
    ELEMENT(Shared::HubEntry, mBtnRental);  // players borrowed from the second career
    ELEMENT(Shared::HubEntry, mBtnTown);
    ELEMENT(Shared::HubEntry, mBtnRorizIrodi);
    ELEMENT(Node, campaignObject);  // how long the campaign of the photo players still runs
    ELEMENT(Label, mRorizIrodiCpTitle_txt, text("human_rsrc_limit_time_title"));
    ELEMENT(Shared::CountDownTimer, mCountDown);
    void Dress() override;
};

// Opens a scene that keeps the header of this hub. The manager list and the secretary are opened
// this way, and the scenes of the other entries without it.
template <class Next>
void openInHub() {
    auto next = New<Next>();
    next->mHeaderFacility = Header::HumanAffair;
    next->ChangeScene();
}

// Load() starts the music and asks the server what is new, and Show() then takes one of three
// ways. It passes the user on to another scene, tells the tutorial's story, or fills the entries
// and plays a guide if one is due. The reply kept in mResponseCache links the two steps.
class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.tabs = !Tutorial::IsTutorial(); }

    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        // The tutorial runs without a reply, so mResponseCache stays empty there and whatever runs
        // during it must check before reading it.
        if (Tutorial::IsTutorial()) return;
        AddJob(HRTopRequest::Create(), [this](auto reply) {
            mResponseCache = reply;
            ApplyReply(*reply);
        });
    }

    void Show() override {
        // Comes before anything is filled, since the hub is left at once.
        if (mBuilder->mRedirectScene != RedirectScene::None) return Redirect();
        ShowEntries();
        ShowPhotoEntry();
        if (Tutorial::IsTutorial()) {
            mView->StartRoutine(TutorialFlow());
            // Has to leave here: the guide below reads mResponseCache, which is empty in the
            // tutorial. The key that leads home isn't set up then either.
            return;
        }

        SetBackKeyType(Normal);  // there is no button that leads back, but the key leads home
        // Only one guide is played per visit. If both are in the reply, the one in
        // guide_lmtransfer wins.
        auto guide = mResponseCache->guide_lmtransfer ? mResponseCache->guide_lmtransfer : mResponseCache->guide_zizav;
        auto pointer = PointsAt(*this, [this](int request) { return EntryFor(request); });
        mView->StartRoutine(PlayGuide(guide, pointer));
    }

    // Finds the entry that a guide wants to point at, or null for a request that has none on this
    // screen.
    Node* EntryFor(int guideRequest) const {
        if (guideRequest == GameDef::SKIT_CL_FLAG_HR_LMTRANS) return mView->mBtnLoan.node();
        if (guideRequest == GameDef::SKIT_CL_FLAG_ZIZAV_HR_ZPLAYER) return mView->mBtnRental.node();
        return nullptr;
    }

    // The hub only passes the user on, and isn't seen.
    void Redirect() {
        for (auto& child : mView->node().children()) child->SetActive(false);
        switch (mBuilder->mRedirectScene) {
            // ChangeSceneNoReturn() keeps the hub out of the way back. Otherwise going back would
            // end here, on a screen whose children are all hidden.
            case RedirectScene::ScoutList: return New<ScoutSelection::Builder>()->ChangeSceneNoReturn();
            case RedirectScene::ManagerList: return New<ManagerContract::Builder>()->ChangeSceneNoReturn();
            // Takes every remaining value of RedirectScene. None doesn't get this far, as Show()
            // has sorted it out.
            default: return New<GachaHome::Builder>()->ChangeSceneNoReturn();
        }
    }

    void ShowEntries() {
        using namespace palette;
        mView->mBtnPlayerList->Set({.title = "human_rsrc_player_list_btn",
            .info = "human_rsrc_player_list_text",
            .icon = "users",
            .color = kAccent,
            .click = opens<PlayerList::Builder>(),
            .badge = GameDef::MENU_BADGE_TYPE_HR_PLAYERLIST});

        mView->mBtnManagerList->Set({.title = "human_rsrc_manager_list_btn",
            .icon = "black-tie",
            .color = kSpecial,
            .click = [] { openInHub<ManagerList::Builder>(); },
            .badge = GameDef::MENU_BADGE_TYPE_HR_PLAYERLIST_TAB_HEADCOACH});

        mView->mBtnSecretary->Set({.title = "human_rsrc_secretary_v20_text",
            .icon = "female",
            .color = kBonus,
            .click = [] { openInHub<SecretarySelect::Builder>(); },
            .badge = GameDef::MENU_BADGE_TYPE_HR_SECRETARY});

        mView->mBtnLoan->Set({.title = "human_rsrc_loan_btn",
            .info = "human_rsrc_loan_v20_text",
            .icon = "plane",
            .color = kBoost,
            .click = opens<TransferTraining::Top::Builder>(),
            .badge = GameDef::MENU_BADGE_TYPE_HR_LOANDEAL,
            .lock = GameDef::MENU_LOCK_TYPE_LOANDEAL});

        // Without the second career this entry vanishes, whereas training abroad and the town are
        // given their lock and stay in place. It is filled even while hidden, which does no harm
        // as nobody sees it.
        bool hasSecondCareer = !Tutorial::IsTutorial() && !Context::IsLock(GameDef::MENU_LOCK_TYPE_ZIZAV);
        mView->mBtnRental->SetActive(hasSecondCareer);
        mView->mBtnRental->Set({.title = "human_rsrc_devazad_player_btn",
            .info = "human_rsrc_zizav_scout_v20_text",
            .icon = "exchange",
            .color = kDusk,
            .click = opens<ZIzavTeamPlayerSlot::Builder>(),
            .badge = GameDef::MENU_BADGE_TYPE_HR_ZIZAV_PLAYER});

        mView->mBtnTown->Set({.title = "human_rsrc_town_btn",
            .info = "human_rsrc_town_text",
            .icon = "building",
            .color = kGood,
            .click = opens<TownTop::Builder>(),
            .badge = GameDef::MENU_BADGE_TYPE_GLOBAL_TOWN,
            .lock = GameDef::MENU_LOCK_TYPE_TOWN_TOP});
    }

    void ShowPhotoEntry() {
        // Two switches must agree: the lock has to be off and s_PHOTO_CLOSE_FORCE below 1. A value
        // of 1 closes the entry even if the lock is off.
        bool isOpen = !Context::IsLock(kPhotoLock) && Palvo::Base::ConstUrl::s_PHOTO_CLOSE_FORCE < 1;
        mView->mBtnRorizIrodi->Set({.title = "human_rsrc_photo_vanto_btn",
            .info = "human_rsrc_photo_vanto_text",
            .icon = "camera",
            .color = palette::kWarning,
            .click = bind(this, &Scene::OnBtnRorizIrodiClick),
            .lock = kPhotoLock});
        // While it is locked, the reason stands in place of the info, so that a tap needn't tell it.
        mView->mBtnRorizIrodi->button().DisableLock();
        // After Set(), which is given the lock. With the button's own lock disabled, this line
        // alone decides whether a tap does something.
        mView->mBtnRorizIrodi->button().SetInteractable(isOpen);

        // 0 stands for no campaign: the entry is closed, or there is no reply because the tutorial
        // runs. The next line then hides the whole campaign box.
        int64_t end = isOpen && mResponseCache ? int64_t(mResponseCache->campaign_end_ts) : 0;
        mView->campaignObject->SetActive(end >= 1);
        mView->mCountDown->mFormat = TimeSpanExtentions::D_OR_HHMM;
        constexpr int kNoTimeLeft = 0;
        String onlyTheTime;  // a form without words around it
        // Zero in the same format as the running time, so that the text keeps its form when the
        // campaign ends.
        String whenOver = ToDisplayFormat(kNoTimeLeft, TimeSpanExtentions::D_OR_HHMM);
        mView->mCountDown->StartTimer(end, onlyTheTime, whenOver);
    }

    // What finds faces in photos is large, and fetched only by who wants it.
    Routine OnBtnRorizIrodiClick() {
        auto file = RORUR::Ab::Manager::GetData("face_landmarks.dat");
        if (file) RORUR::Ab::Manager::CheckState(file);  // or IsNeedDownload() wouldn't know
        // Goes straight on if there is nothing to fetch, either because the manager knows no such
        // file or because it is here already.
        if (!file || !file->IsNeedDownload()) co_return New<RorizIrodiTop::Builder>()->ChangeScene();

        // Turns bytes into millions of bytes, shown with one decimal: 12500000 becomes 12.5.
        double megabytes = file->size * 1e-6;
        // Whoever declines stays in the hub, and nothing is fetched.
        if (!co_await Confirm(T("title_download_info_wait", Format::text("{0:f1}", megabytes)))) co_return;
        auto download = New<OptionDownloading::Builder>();
        download->downloadData = {file};
        download->dont_hide_header = true;
        // The scene opens only from here, once the download has ended, so it doesn't start without
        // its file.
        download->endDownloading = opens<RorizIrodiTop::Builder>();
        download->AddScene();
    }

    // Tells the tutorial's story for this screen, which leads the user on. Later steps don't tell it again.
    Routine TutorialFlow() {
        // Only step 0 tells the story. Coming back at step 1 or later ends the routine before the
        // pause.
        bool isFirstStep = Tutorial::CurrentStep() == 0;
        if (!isFirstStep) co_return;
        constexpr float kPause = .7f;  // seconds, unless a tap ends it
        co_await StepFlow::WaitTap(kPause);
        co_await TellStory(Tutorial::GetSkit(kTutorialPhase));
    }

    // Returns true only if the key was dealt with here. Show() sets the type Normal outside the
    // tutorial only, so during it the key doesn't lead home by this way.
    bool OnPhysicalBackKeyPressed(BackKeyType type) override {
        if (type == Normal) Context::GoHome();
        return type == Normal;
    }

    // Empty until the request from Load() is answered, and for as long as the tutorial runs.
    Ref<HRTopResponse> mResponseCache;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    put(all, mBtnPlayerList);
    put(row(box(all), {}, kGap), mBtnManagerList, mBtnSecretary);
    put(all, mBtnLoan, mBtnRental, mBtnTown, mBtnRorizIrodi);
    for (auto* entry : {&mBtnLoan, &mBtnRental, &mBtnTown, &mBtnRorizIrodi})
        room(*entry->node(), {.width = 700, .height = 130, .growX = 1, .growY = 1});
    // Gets one and a half times the share of spare height that the entries below get, so the
    // player list stays the largest on tall screens.
    room(*mBtnPlayerList.node(), {.width = 700, .height = 230, .growX = 1, .growY = 1.5f});
    for (auto* entry : {&mBtnManagerList, &mBtnSecretary})
        room(*entry->node(), {.width = 300, .height = 210, .growX = 1, .growY = 1});

    // A child of the entry itself, so the campaign box moves along with it. The dock sets it in a
    // corner, shifted inwards.
    put(*mBtnRorizIrodi.node(), campaignObject);
    Node& campaign = dock(plate(row(*campaignObject.node(), {.x = 14, .y = 4}), kBonus, 10), {1, 1}, {-130, -10});
    put(campaign, mRorizIrodiCpTitle_txt, mCountDown);
    say(mRorizIrodiCpTitle_txt, 20);
    say(mCountDown, 20);
}

// With .back = false no button leads back, which is why the scene handles the back key itself.
SCREEN("Prefabs/HumanResources/human_resources_top_v20", .tab = Header::HumanAffair, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::HumanResourceTop
