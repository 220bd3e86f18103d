// What a development build offers on its title: who and what it is, and short ways to the tools and to other servers.
#include "common/AppSettings.h"
#include "engine/Prefs.h"
#include "engine/Settings.h"
#include "framework/Localize.h"
#include "framework/Options.h"
#include "framework/scene/Manager.h"
#include "model/open/Championship.h"
#include "model/open/Gacha.h"
#include "model/open/Home.h"
#include "model/open/Options.h"
#include "model/open/Tools.h"
#include "shell/login/Manager.h"
#include "shell/scene/Screen.h"
#include "tools/debug/Tools.h"

namespace Palvo::Scenes::TitleDebug {
namespace {

using Build = Palvo::Base::AppSettings::Manager;
using Localize = Palvo::Base::Localize::Manager;
using Login = RORUR::Login::Manager;
using DebugMenu::OpenTool;

// Whatever isn't Japanese or Traditional Chinese shows as "English", so a language added to
// kLanguages needs a case here to be told apart in the drop-down.
String languageName(int language) {
    if (language == Base::Localize::Japanese) return "日本語";
    return language == Base::Localize::TraditionalChinese ? "繁體字" : "English";
}

struct DebugServerData {
    String name, url;
};

// The setting reads "staging https://…, local http://…".
Array<DebugServerData> knownServers() {
    // An entry counts when it splits at spaces into exactly two words, the name first. One such as
    // "staging" alone is left out, and the log says nothing of it.
    Array<DebugServerData> servers(0);
    for (auto& entry : Settings::Get("debug.servers").split(","))
        if (auto words = entry.trim().split(" "); words.size() == 2) servers.add({words[0], words[1]});
    return servers;
}

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, txtTitle, heading);
    ELEMENT(Label, _txtUUID, note, span(.5f));
    ELEMENT(Label, _txtTransferID, note, span(.5f));
    ELEMENT(Label, _txtBuildDate, note);
    ELEMENT(DropDown, m_drpLanguage, body, span(1));
    ELEMENT(InputField, _inpAccount, body, span(.5f));  // shows a stored name; what is typed isn't used
    ELEMENT(Button, _btnAccount, say("Login"), body, span(.5f));
    ELEMENT(Button, btnMatchDebugTop, say("Match"), body, span(.33f));
    ELEMENT(Button, btnDramaManager, say("Skits"), body, span(.33f));
    ELEMENT(Button, btnPlayerViewer, say("Players"), body, span(.33f));
    ELEMENT(Button, btnTextChecker, say("Texts"), body, span(.33f));
    ELEMENT(Button, btnTextDrawChecker, say("Glyphs"), body, span(.33f));
    ELEMENT(Button, btnHypenationChecker, say("Line breaks"), body, span(.33f));
    ELEMENT(Button, btnGachaMotionViewer, say("Gacha"), body, span(.33f));
    ELEMENT(InputField, _inpTournament, body, span(.33f));
    ELEMENT(Button, btnTournamentViewer, say("Tournament"), body, span(.33f));
    ELEMENT(Button, btnAccountTransfer, say("Transfer"), body, span(.33f));
    ELEMENT(Button, btnClearOption, say("Clear options"), body, span(.33f));
    ELEMENT(Button, btnDeleteAccount, say("Ask anew"), body, span(.33f));
    ELEMENT(Button[3], _btnSelectServer, say("Server"), body, span(.33f));
    ELEMENT(InputField, _inpFree, body, span(.66f));
    ELEMENT(Button, _btnFree, say("Connect"), body, span(.33f));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        bool isJapan = Build::Instance()->destination() == Build::JAPAN;
        mView->txtTitle->SetText((isJapan ? "タイトル(日本ROM)\n" : "TITLE(InterROM)\n") + languageName(Localize::Language()));
        mView->_txtUUID->SetText("UUID:" + Login::Uuid());
        mView->_txtTransferID->SetText("TransferID:" + Login::TransferId());
        mView->_txtBuildDate->SetText(Build::Instance()->build_date());
        mView->_inpAccount->SetText(Prefs::GetString("dbg_account"));
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        BindTools();
        BindAccount();
        BindLanguages();
        BindServers();
    }

    // What OpenTool opens needs a login.
    void BindTools() {
        mView->btnMatchDebugTop->onClick = [] { OpenTool("MatchDebugTop"); };
        mView->btnDramaManager->onClick = [] { OpenTool("DramaManager"); };
        mView->btnPlayerViewer->onClick = [] { OpenTool("PlayerViewer"); };
        mView->btnTextChecker->onClick = [] { OpenTool("TextChecker"); };
        mView->btnTextDrawChecker->onClick = [] { OpenTool("TextDrawChecker"); };
        // This handler and the two below change the scene directly, without the login that
        // OpenTool() puts first, so a login that fails can't lead them to the title.
        mView->btnHypenationChecker->onClick = [] { RORUR::Scene::Manager::ChangeScene("HyphenationChecker"); };
        mView->btnGachaMotionViewer->onClick = [] { New<GachaMotionViewer::Builder>()->ChangeScene(); };
        mView->btnTournamentViewer->onClick = bind(this, [this] {
            auto typed = Format::toWhole(mView->_inpTournament->text());
            auto viewer = New<TournamentViewer::Builder>();
            // Narrowing to int and comparing with the typed number finds those that don't fit:
            // 3000000000 becomes -1294967296 and is refused. The viewer opens all the same, with
            // the mEventGroupId that its builder starts with, as it does for text that isn't a
            // number.
            bool fitsInt = typed && int(*typed) == *typed;
            if (fitsInt) viewer->mEventGroupId = int(*typed);
            viewer->ChangeScene();
        });
    }

    void BindAccount() {
        // Goes home by way of ForceLogin(), and so past the questions of the title.
        mView->_btnAccount->onClick = [] { OpenTool(HomeTop::Builder::kSceneId); };
        mView->btnAccountTransfer->onClick = opens<AccountTransfer::Builder>();
        mView->btnClearOption->onClick = [] { Option::Manager::Instance()->Clear(); };

        // Deletes nothing else than the answers of a first start, so that the game asks for them again.
        mView->btnDeleteAccount->onClick = [] {
            // The two answers are kept apart, so both must go for both questions to come back.
            // Unlike a choice of language or server, this doesn't restart the game.
            OptionLanguage::ClearLanguageSelectFlag();
            Prefs::DeleteKey("agreed_agreement_version");
        };
    }

    void BindLanguages() {
        // The drop-down hands back a plain index, which onValueChanged looks up in kLanguages, so
        // the options must keep the order of that array.
        Array<int> languages(std::begin(Palvo::Base::Localize::kLanguages), std::end(Palvo::Base::Localize::kLanguages));
        mView->m_drpLanguage->SetOptions(languages.map(languageName));
        // A language that isn't in the list has a negative index; max() then selects the first
        // entry.
        mView->m_drpLanguage->SetValue(std::max(languages.indexOf(Localize::Language()), 0));

        // Set last, since only a choice of the developer may start the game anew.
        mView->m_drpLanguage->onValueChanged = [](int index) {
            Localize::SetLanguage(Palvo::Base::Localize::kLanguages[index]);
            Restart();
        };
    }

    void BindServers() {
        FillSlots(mView->_btnSelectServer, knownServers(), [](Button& button, DebugServerData& server) {
            button.SetText(server.name);
            // The handler takes a copy of the address, because the array from knownServers() is a
            // temporary that is gone before anyone can tap. It uses nothing of the scene, so it
            // isn't bound to it.
            button.onClick = unbound([url = server.url] { Connect(url); });
        });
        // The field begins empty: the local server's address holds the secret by which it knows the game.
        mView->_btnFree->onClick = bind(this, [this] {
            // An empty field does nothing, so that a stray tap can't replace the server's root
            // with an empty one.
            if (!mView->_inpFree->text().empty()) Connect(mView->_inpFree->text());
        });
    }

    // The listed servers and the typed one both end here. The setting is written before the
    // restart, so that Init begins with the new root in place.
    static void Connect(const String& url) {
        Settings::Set("server.root", url);
        Restart();
    }

    static void Restart() { RORUR::Scene::Manager::ChangeSceneNoReturn("Init"); }
};

SCREEN("Debug/TitleDebug")

}  // namespace
}  // namespace Palvo::Scenes::TitleDebug
