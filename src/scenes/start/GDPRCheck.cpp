// Asks players outside Japan for what their laws want, before anything is sent to the game server.
#include "api/Consent.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Prefs.h"
#include "engine/Settings.h"
#include "engine/device/Device.h"
#include "framework/Consent.h"
#include "framework/Localize.h"
#include "framework/NativePlugin.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/open/Dialog.h"
#include "model/open/Options.h"
#include "model/open/Start.h"
#include "scenes/start/Consent.h"
#include "shell/connection/Busy.h"
#include "shell/scene/Base.h"
#include "widgets/Stadium.h"

namespace Palvo::Scenes::GDPRCheck {
namespace {

namespace GDPR = Palvo::Base::GDPR;

// Preferences. The first four are versions of documents: of the list of countries, and of the legal texts.
constexpr const char* kCountryVersion = "gdprCountryVersion";          // the list that is kept here
constexpr const char* kAgreedCountryVersion = "gdprAgreedCountryVer";  // the latest list by which the user's age was checked
constexpr const char* kLegalVersion = "gdprLegalDataVer";              // the texts that are kept here
constexpr const char* kAgreedLegalVersion = "gdprAgreedLegalVer";      // the texts that he has agreed to
constexpr const char* kAge = "gdprUserInputAge";                       // the age that he gave
constexpr const char* kAgeDay = "gdprUserInputBirthDay";               // the day on which he gave it
constexpr const char* kReadOptout = "gdprOptoutUserVersion";           // the version of the opt-out notice that he has read
constexpr int GDPR_DATAVERSION = 1;                                    // the present version of that notice

// These go by the language of the device: that of the game isn't chosen yet.
constexpr struct Words {
    std::string_view device;  // how the device's language begins
    const char* query;        // how the consent service calls the language
    const char* folder;       // of the pages that came with the app
    const char *age, *noAge, *fullAge, *restriction;
} kWords[] = {
    {"fr", "fr", "fr", "VEUILLEZ INDIQUER VOTRE ÂGE", "(Touchez ici pour sélectionner votre âge)", "20 ans ou plus",
        "Les fonctions suivantes ne sont pas disponibles aux utilisateurs de votre âge :\r\n- Notifications push\r\n"
        "- Lier à un compte Twitter\r\n- Authentification Facebook\r\n- Succès"},
    {"Hant", "tw", "en", "請選擇您的年齡。", "（請點擊這裡）", "20歲或以上",
        "閣下的年齡不能使用以下的功能\r\n・Push通知\r\n・發佈至Twitter\r\n・Facebook綁定功能\r\n・成就達成功能\r\n・追蹤型廣告及相關功能"},
    // Only the restriction is in Japanese.
    {"ja", "us", "en", "PLEASE SELECT YOUR AGE", "(Tap here to select)", "20 or above",
        "あなたの年齢では\r\n以下の機能が使用できません。\r\n　・プッシュ通知\r\n　・Twitter投稿機能\r\n　・Facebook連携機能\r\n　・アチーブメント機能\r\n"
        "　・追跡型広告と関連機能"},
    // Any other language.
    {"", "us", "en", "PLEASE SELECT YOUR AGE", "(Tap here to select)", "20 or above",
        "The following features are not available to users your age.\r\n\r\n・Push Notification\r\n・Twitter Submission\r\n"
        "・Facebook Authentication\r\n・Achievements"},
};

const Words& wordsOfDevice() {
    using namespace Palvo::Base::Localize;
    bool isTraditionalChinese = Manager::GetInternationalSystemLanguage() == TraditionalChinese;
    String device = isTraditionalChinese ? "Hant" : engine::Device::get().locale();
    return *std::find_if(std::begin(kWords), std::end(kWords), [&](auto& row) { return device.startsWith(row.device); });
}

// The day is stored as a moment in UTC: a count of 100 ns since the year 1. Its two highest bits name a time zone.
constexpr int64_t kUnixStart = 621355968000000000;
constexpr int64_t kTicks = 10000;  // in a millisecond
constexpr int64_t kZoneBits = 3ll << 62;
constexpr int64_t kDeviceZone = 2ll << 62;  // in these bits: the time zone of the device

void setAge(int age) {
    Prefs::SetInt(kAge, age);
    Prefs::SetString(kAgeDay, Format::number((Clock::wallMilliseconds() * kTicks + kUnixStart) | kDeviceZone));
}

int ageNow() {
    int64_t day = Format::toWhole(Prefs::GetString(kAgeDay)).value_or(0);
    if (day == 0) return Prefs::GetInt(kAge);  // he hasn't been asked yet
    DateTime then = DateTime::local(((day & ~kZoneBits) - kUnixStart) / kTicks);
    DateTime now = DateTime::local(Clock::wallMilliseconds());
    int months = (now.year() - then.year()) * 12 + now.month() - then.month();
    if (now.day() < then.day()) --months;  // the last one isn't over yet
    return Prefs::GetInt(kAge) + std::max(months / 12, 0);
}

String builtIn(const String& file) {
    return files::read(files::contentFolder() + "/pages/GDPR/" + std::string(file)).value_or("{}");
}

// The built-in versions may be older than those that the user has agreed to online.
void raiseVersion(const char* key, int version) { Prefs::SetInt(key, std::max(Prefs::GetInt(key), version)); }

class Scene : public Palvo::Scene::Base {
    void OnInitScene() override {
        Base::OnInitScene();
        Check();
    }

    Routine Check() {
        co_await VersionCheck();
        co_await AgePrompt();
        co_await LegalPrompt();
        co_await Notify();
        Context::mIsGDPRRestriction = !UserAgeOver();
        if (!OptionLanguage::IsLanguageSelected()) OptionLanguage::InitializeLanguageNoScene();
        RORUR::Scene::Manager::ChangeSceneNoReturn("ServerSelect");
    }

    Routine VersionCheck() {
        co_await Request("legals-version");
        mIsOnline = mReply.mResult && GDPR::Parse(mReply.mData, mVersion);
        if (!mIsOnline) GDPR::Parse(builtIn("version.json"), mVersion);
        // C is the version of the list of countries, L that of the legal texts.
        mIsNeedAgree = mVersion.C > Prefs::GetInt(kAgreedCountryVersion) || mVersion.L > Prefs::GetInt(kAgreedLegalVersion);
    }

    Routine AgePrompt() {
        co_await Load("agegate", kCountryVersion, mVersion.C, mCountries);
        String here = RORUR::Common::NativePlugin::DeviceInfo::GetDeviceCountryCode().lower();
        auto* country = mCountries.countries.find([&](auto& one) { return one->id.lower() == here; });
        mConsentAge = country && (*country)->type == "consent" ? (*country)->age : 0;
        if (mIsNeedAgree && mConsentAge > 0 && Prefs::GetInt(kAge) <= 0) co_await Open(MakeAgegate());
        raiseVersion(kAgreedCountryVersion, mVersion.C);
    }

    Ref<Agegate::Builder> MakeAgegate() const {
        auto window = New<Agegate::Builder>();
        window->title = mWords.age;
        window->ages = {mWords.noAge};
        for (int age = 1; age < 20; ++age) window->ages.add(Format::number(int64_t(age)));
        window->ages.add(mWords.fullAge);
        window->chosen = unbound(setAge);  // the number of an entry is the age
        return window;
    }

    // The pages that came with the app serve while the service can't be asked.
    Routine LegalPrompt() {
        co_await Load("legals", kLegalVersion, mVersion.L, mLegals);
        String local = String("GDPR/") + mWords.folder;
        Context::mGDPROnline = mIsOnline && !mLegals.TOU.empty();
        Context::mGDPRPrivacyPolicyURL = Context::mGDPROnline ? mLegals.PP : local + "/PrivacyPolicy.htm";
        Context::mGDPRTermsOfUseURL = Context::mGDPROnline ? mLegals.TOU : local + "/TermsofUse.htm";
        Context::mGDPRMugwenFaceTermsOfUseURL = Context::mGDPROnline ? mLegals.MGF : local + "/MugwenFaceTermsofUse.htm";
        if (!mIsNeedAgree) co_return;
        auto window = New<Legal::Builder>();
        window->agreed = unbound([version = mVersion.L] { raiseVersion(kAgreedLegalVersion, version); });
        co_await Open(window);
    }

    Routine Notify() {
        if (!UserAgeOver()) {
            co_await Open(Dialog::ArgumentType13(mWords.restriction));
        } else if (Prefs::GetInt(kReadOptout) < GDPR_DATAVERSION) {
            auto window = New<Optout::Builder>();
            window->read = [] { Prefs::SetInt(kReadOptout, GDPR_DATAVERSION); };
            co_await Open(window);
        }
    }

    bool UserAgeOver() const { return mConsentAge == 0 || ageNow() >= mConsentAge; }

    // Opens a window and waits until it has closed. This scene is in the state Play while no window lies over it.
    Routine Open(Ref<Open::Builder> window) {
        co_await until([this] { return state() == Play; });
        window->AddScene();
        co_await until([this] { return state() != Play; });
        co_await until([this] { return state() == Play; });
    }

    // The newest document, or the one that is kept here, or the one that came with the app.
    Routine Load(String name, const char* versionKey, int version, wire::Record& document) {
        String file = name + ".json";
        if (mIsOnline && version > Prefs::GetInt(versionKey)) {
            co_await Request(name);
            if (name == "legals") mIsOnline = mReply.mResult;  // without it, nobody knows where the pages are on the web

            // A document that can't be stored isn't used either, and is asked for again at the next start.
            bool isRead = mReply.mResult && GDPR::Parse(mReply.mData, document);
            bool isStored = isRead && GDPR::JsonStore::Save(file, mReply.mData);
            if (isStored) {
                Prefs::SetInt(versionKey, version);
                co_return;
            }
        }
        String kept = GDPR::JsonStore::Load(file);
        GDPR::Parse(kept ? kept : builtIn(file), document);
    }

    Routine Request(String action) {
        Connection::Busy busy;
        String url = Format::text("{0}?action={1}", Settings::Get("consent.root"), action);
        if (action == "legals") url = url + "&t=" + mWords.query;

        // The callback may use what is local here, since this function waits for it.
        bool isAnswered = false;
        GDPR::HttpRequest::Execute(
            url + "&game=" + Settings::Get("consent.game"), bind(this, [&](GDPR::HttpRequest::Result reply) {
                mReply = reply;
                isAnswered = true;
            }));
        co_await until([&] { return isAnswered; });
    }

    const Words& mWords = wordsOfDevice();
    GDPR::HttpRequest::Result mReply;
    GDPR::JsonVersionData mVersion;
    GDPR::JsonAgegateData mCountries;
    GDPR::JsonLegalsData mLegals;
    bool mIsOnline = false;
    bool mIsNeedAgree = false;
    int mConsentAge = 0;  // 0 in a country where nobody is asked
    Shared::NightStadium mGround{*this};
};

SCENE_CLASS(kSceneClass) = {Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::GDPRCheck
