// The title, and behind its tap the road into the game: who plays, what he agreed to, login, master data, purchases.
#include "api/Common.h"
#include "api/Consent.h"
#include "common/AppSettings.h"
#include "common/Mode.h"
#include "engine/Log.h"
#include "engine/Prefs.h"
#include "framework/Consent.h"
#include "framework/NativePlugin.h"
#include "framework/Options.h"
#include "framework/Push.h"
#include "framework/ab/Manager.h"
#include "framework/sound/BGM.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/Tutorial.h"
#include "model/open/Home.h"
#include "model/open/Options.h"
#include "model/open/Start.h"
#include "model/open/Tools.h"
#include "scenes/start/TitleLogo.h"
#include "shell/Achievement.h"
#include "shell/BackgroundDownload.h"
#include "shell/Boot.h"
#include "shell/Context.h"
#include "shell/PellaPass.h"
#include "shell/Tracking.h"
#include "shell/connection/Http.h"
#include "shell/iap/Manager.h"
#include "shell/login/Manager.h"
#include "shell/scene/Screen.h"
#include "ui/Background.h"
#include "ui/Sound.h"
#include "widgets/Stadium.h"

namespace Palvo::Scenes::Title {
namespace {

using namespace Palvo::Base;
using Account = RORUR::Login::Manager;
using Bundles = RORUR::Ab::Manager;
using Build = AppSettings::Manager;
namespace Store = RORUR::InAppPurchase;

constexpr const char *kAgreedVersion = "agreed_agreement_version", *kStartInfo = "gamestartinfo.txt";
// Shares of the logo's arrival.
constexpr float kPromptAt = .85f;    // from here on the user is asked to tap
constexpr float kHurryBefore = .5f;  // a tap before this ends the arrival

// By PURCHASE_START_RESULT, whose last results have no text.
constexpr const char* kPurchaseAborts[] = {"iap_abort_failure", "iap_abort_reject", "iap_abort_aborted", "iap_abort_deferred"};
// By the code of the error. The first code is 1.
constexpr const char* kPurchaseErrors[] = {"iap_error_selectproduct", "iap_error_startpurchase", "iap_error_failedmessage",
    "iap_error_deferredmessage", "iap_error_setupfailed"};

template <int count>
String textOf(const char* const (&keys)[count], int index) {
    return index >= 0 && index < count ? T(keys[index]) : String("");
}

struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, btnGameStart, behind);
    ELEMENT(Label, m_user_id, top, span(.5f));
    ELEMENT(Label, m_version, top, span(.5f));
    ELEMENT(TitleLogo, m_title_logo, body);
    ELEMENT(Label, m_obj_tap_to_start, bottom, tall(140));
    ELEMENT(Button, btnClearCache, text("title_clear_cache"), bottom, tile, icon("trash-o"));
    ELEMENT(Button, btnOption, text("option_title"), bottom, tile, icon("cog"));
    ELEMENT(Button, btnDebug, say("Debug"), icon("bug"), bottom, tile);
    ELEMENT(Label, m_license, text("title_main_txt_liscense"), bottom);
    ELEMENT(Label, m_license_zizav_2, text("title_main_txt_liscense_zizav"), bottom);
    ELEMENT(Label, m_license_c, text("title_main_txt_liscense_copyright"), bottom);

    void OnInit() override { mBlocker = CloneBlockerGo(); }
    void SetInteractable(bool isInteractable) {
        mBlocker->SetActive(!isInteractable);
        m_obj_tap_to_start->SetText(T(isInteractable ? "title_tap_to_start" : "title_wait"));
    }
    void OnFrame() override {
        // Between .3 and 1, some 40 times a minute.
        float blink = .65f + .35f * std::sin(float(Clock::time()) * 4);
        m_obj_tap_to_start->SetColor({1, 1, 1, m_title_logo->progress() >= kPromptAt ? blink : 0});
    }

    Handle<Node> mBlocker;  // takes all taps while it is switched on
};

class Scene : public Screen<Builder, View> {
    // Each has up to three functions: …_Init() when it begins, …_Proc() in each frame, and …_Term() at its end.
    STATES(State, None, InitAssetBundleList, GPGS, Title, AccountVerification, AgreementChangementCheck, Agreement, Login,
        NewUser, BaseData, PellaPassInit, IapInit, AppInit, ChangeNextScene)

    void Load() override { attr->clearStack = true; }  // nothing leads back behind the title

    void Show() override {
        EventTrack::Manager::TrackEvent("af_access");
        BG::Manager::Hide();
        constexpr bool kRestarts = true;
        constexpr int kFirstCue = 0;
        constexpr bool kComesWithApp = true;  // nothing has been downloaded yet
        RORUR::Sound::BGM::Player::Play("bgm_title", !kRestarts, kFirstCue, kComesWithApp);

        mView->m_version->SetText(Format::text("Ver. {0}", BundleVersion::GetBuildVersion()));
        mView->btnGameStart->onClick = bind(this, &Scene::OnClickGameStart);
        mView->btnClearCache->onClick = bind(this, &Scene::OnClickCacheClear);
        mView->btnOption->onClick = opens<TitleOptionTop::Builder>();
        mView->btnDebug->SetActive(Build::Instance()->porpose() == Build::DEVELOPMENT);
        mView->btnDebug->onClick = opens<TitleDebug::Builder>();
        mView->SetInteractable(false);
        ListenToStore();
        Bundles::onFailedWrite += bind(this, [this] { mIsDiskFull = true; });
        mMode.set(InitAssetBundleList);
    }

    // Purchases that were left open are completed during the login. The user is told how each has ended.
    void ListenToStore() {
        auto& store = *Store::Manager::Instance();
        store.PurchaseSuccessDelegate +=
            bind(this, [](Ref<Store::TransactionInfo>, int cp) { QuickDialog(T("iap_success_transaction", cp)); });
        store.PurchaseErrorDelegate += bind(this, [](Ref<Store::TransactionInfo>, int, Store::InAppPurchaseException error) {
            QuickDialog(textOf(kPurchaseErrors, error.ErrorCode - 1) + ":" + error.Message);
        });
        store.PurchaseAbortedCallback += bind(this, [](Ref<Store::TransactionInfo>, Store::PURCHASE_START_RESULT result) {
            if (String text = textOf(kPurchaseAborts, int(result)); !text.empty()) QuickDialog(text);
        });
    }

    void Update() override { mMode.proc(); }
    void OnBack2PreviousScene() override { Context::OpenApplicationQuitDialog(); }

    // ---- Up to the tap

    void InitAssetBundleList_Init() {
        LoadAssetList(bind(this, [this] { mMode.set(GPGS); }));
    }

    // Calls `done` in any case; mIsListMissing then tells whether there was an error.
    void LoadAssetList(const Callback<>& done) {
        Bundles::UnloadAll();
        Bundles::Clear();
        mIsListMissing = false;
        constexpr bool kRedownloads = true, kIsStreamed = true;
        Bundles::LoadInitializeData(kRedownloads, !kIsStreamed, done, bind(this, [this](String path, RORUR::Ab::Exception error) {
            mIsListMissing = true;
            logWarning("[AB] Load error : ", path, "\n", error.ToString());
        }));
    }

    // Waits for the store's service for achievements, which signs the user in or fails to.
    void GPGS_Proc() {
        if (Achievement::Manager::IsBusyAutoSignIn()) return;
        if (Achievement::Manager::GetAutoSignInResult() == Achievement::InitResult::FAILURE) QuickDialog(T("gpgs_signin_error"));
        Achievement::Manager::AutoSignInClearResult();
        mMode.set(Title);
    }

    void Title_Init() {
        mView->m_user_id->SetText("Account : " + Account::GetAccountForDraw());
        mView->SetInteractable(true);
        bool wasDiskFull = std::exchange(mIsDiskFull, false);
        if (wasDiskFull) QuickDialog(T("option_download_downloading_write_error"));
    }
    void Title_Term() { mView->SetInteractable(false); }

    void OnClickGameStart() {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_START);
        if (mView->m_title_logo->progress() < kHurryBefore) mView->m_title_logo->Arrive();
        mMode.set(AccountVerification);
    }

    void OnClickCacheClear() {
        QuickDialog2Btn(T("gamestart_title_cache_clear_confirm_info"), T("gamestart_title_cache_clear_confirm_btn_ok"),
            T("gamestart_title_cache_clear_confirm_btn_cancel"), bind(this, &Scene::ClearCache));
    }

    void ClearCache() {
        Bundles::UnloadAll();
        Bundles::RemoveCaches();
        Account::RemoveBaseDataCaches();
        QuickDialog(T("gamestart_title_cache_clear_finish_info"), T("gamestart_title_cache_clear_finish_btn_ok"),
            bind(this, [this] { mMode.set(InitAssetBundleList); }));
    }

    // ---- Who plays, and whether he may

    void AccountVerification_Init() {
        if (Account::IsAccountSaveDataExist()) Account::CheckAccountDeleteRequest(bind(this, &Scene::OnAccountChecked));
        else ContinueLoginFlow();
    }

    void OnAccountChecked(Ref<HttpRequest::Common::CheckAccountDeleteResponse> reply, int code) {
        enum { Waiting = 1, Deleted };
        if (code != 0) return mMode.set(Title);
        if (reply->del_status == Waiting) {
            QuickDialog2Btn(reply->dialog_msg, T("title_account_delete_waiting_dialog_btn_login"),
                T("title_account_delete_waiting_dialog_btn_close"), bind(this, &Scene::ContinueLoginFlow),
                bind(this, [this] { mMode.set(Title); }));
        } else if (reply->del_status == Deleted) {
            ExecRomAccountDelete();
            QuickDialog(reply->dialog_msg, T("common_close"), [] { New<GameStart::Builder>()->ChangeSceneNoReturn(); });
        } else {
            ContinueLoginFlow();
        }
    }

    // Deletes what this device keeps of the account. The server has deleted its part already.
    static void ExecRomAccountDelete() {
        Account::DeleteAccount();
        Option::Manager::Instance()->SetDefaultOption();
        ApplyOptions();
    }

    // If the list of the game's files couldn't be loaded at the start, it is asked for once more.
    void ContinueLoginFlow() {
        if (!mIsListMissing) return mMode.set(AgreementChangementCheck);
        LoadAssetList(bind(this, [this] {
            if (!mIsListMissing) return mMode.set(AgreementChangementCheck);
            QuickDialog(T("title_error_dialog_ab_init_txt_info"), bind(this, [this] { mMode.set(Title); }));
        }));
    }

    // Outside Japan the consent flow has asked already. In Japan the version of the terms comes with the files of the game.
    void AgreementChangementCheck_Init() {
        if (Build::Instance()->destination() != Build::JAPAN) return mMode.set(Login);
        auto info = Bundles::GetData(kStartInfo);
        if (info) Bundles::Load(info, bind(this, &Scene::CompareAgreement));
        else CompareAgreement();
    }

    void CompareAgreement() {
        GDPR::GameStartInfo info;
        if (auto* text = Bundles::LoadBinary(kStartInfo)) GDPR::Parse(*text, info);
        mTermsVersion = info.agreement_version;
        String agreed = Prefs::GetString(kAgreedVersion);
        bool isUnchanged = mTermsVersion.empty() || mTermsVersion == agreed;  // without the file, nobody is asked again
        if (agreed.empty()) mMode.set(Agreement);
        else if (isUnchanged) mMode.set(Login);
        else
            QuickDialog(T("gamestart_title_agreement_changed_window_info"), T("gamestart_title_agreement_changed_window_btn"),
                bind(this, [this] { mMode.set(Agreement); }));
    }

    void Agreement_Init() {
        auto window = New<AgreementConfirmWindow::Builder>();
        window->info = T("gamestart_title_agreement_confirm_window_info");
        window->btn_agree = bind(this, [this] {
            Prefs::SetString(kAgreedVersion, mTermsVersion);
            mMode.set(Login);
        });
        window->btn_disagree = bind(this, [this] {
            QuickDialog(T("gamestart_title_agreement_disagree_window_info"), T("gamestart_title_agreement_disagree_window_btn"));
            mMode.set(Title);
        });
        window->AddScene();
    }

    // ---- Into the game

    void Login_Init() { Account::Login(bind(this, &Scene::OnCompleteLogin)); }

    void OnCompleteLogin(bool isNewUser, int code) {
        if (code != 0) return mMode.set(Title);
        mMode.set(isNewUser ? NewUser : BaseData);
    }

    void NewUser_Init() {
        EventTrack::Manager::TrackEvent("af_AccountRegistry");
        FirebaseAnalytics::Manager::TutorialBegin();
        mMode.set(BaseData);
    }

    // Begins to load the master data, and doesn't wait for it.
    void BaseData_Init() {
        mBaseData = Coming;
        Account::LoadBaseData(bind(this, [this](bool isGood) { mBaseData = isGood ? Good : Bad; }));
        mMode.set(PellaPassInit);
    }

    void PellaPassInit_Init() {
        RORUR::PellaPass::Manager::Instance()->StartInitialize();

        // Qnib sends messages to the user's device, unless he mustn't be tracked.
        if (!Context::IsGDPRRestriction()) RORUR::PellaPass::Qnib::Manager::Instance()->StartInitialize(Account::Account());

        mMode.set(IapInit);
    }

    // Goes on whether or not anything can be bought.
    void IapInit_Init() {
        Store::Manager::Instance()->StartInitialize(bind(this, [this] { mMode.set(AppInit); }));
    }

    void AppInit_Init() {
        Option::Manager& options = *Option::Manager::Instance();
        auto request = HttpRequest::Common::LoginAppRequest::Create(
            {.country_code = RORUR::Common::NativePlugin::DeviceInfo::GetDeviceCountryCode(),
                .attribution_id = EventTrack::Manager::getAttributionId(),
                .main = options.NotificationMain(),
                .action = options.NotificationAction(),
                .rorizirodi = options.NotificationRorizirodi(),
                .build = options.NotificationBuild(),
                .tranfers = options.NotificationTransfers(),
                .premium_pass = options.NotificationMonthlyPass(),
                .breakthrough_item = options.NotificationBreakthroughItem()});
        Callback<const Connection::Reply&, int, const String&> finished = bind(this, &Scene::OnAppLogin);
        Connection::Http::Request(request, finished, Connection::Http::kRetryAfterRefusal);
    }

    void OnAppLogin(const Connection::Reply& any, int code) {
        mMode.set(ChangeNextScene);  // also leads back to the title, when the server hasn't let him in
        mIsIn = code == 0;
        if (!mIsIn) return;
        auto reply = any.as<HttpRequest::Common::LoginAppResponse>();
        Context::OnLogin(*reply);
        Context2::OnLogin(*reply);
        EventTrack::Manager::setCustomerUserID(Format::number(reply->user_id));
    }

    void ChangeNextScene_Proc() {
        if (mBaseData == Coming) return;
        if (mBaseData == Bad) QuickDialog(T("title_error_dialog_basedata_txt_info"));
        if (mBaseData == Bad || !mIsIn) return mMode.set(Title);
        mMode.set(None);
        Context::LoadEmptySpace();
        Context2::ChangeRandomTownWeather();
        if (!Tutorial::Manager::IsTutorial()) return New<HomeTop::Builder>()->ChangeSceneNoReturn();

        // On the way to the first match, what it needs is loaded.
        if (Tutorial::Manager::CurrentChapter() <= Tutorial::Manager::Drama_Before_Match)
            FirstDownloadController::StartFirstDownload();
        Tutorial::Manager::LoginDone();  // opens the chapter that he has reached
    }

    RORUR::Common::Mode<State> mMode{this};
    bool mIsListMissing = false;
    bool mIsDiskFull = false;  // the game goes on, but nothing that it loads is kept
    String mTermsVersion;
    enum { Coming, Good, Bad } mBaseData = Coming;
    bool mIsIn = false;  // whether the game server has let him in
    Shared::NightStadium mGround{*this};
};

SCREEN("Prefabs/UI/Title/Title", .top = Header::NoTop, .footer = false, .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::Title
