// Checks where the texts of all stories break into lines in their message box, writes a log, and tells the findings as a story.
#include "api/GameDef.h"
#include "api/Skit.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/ui/Kit.h"
#include "model/open/Tools.h"
#include "shell/scene/Screen.h"
#include "shell/skit/MessagePanel.h"
#include "shell/skit/Script.h"
#include "tools/checkers/CheckFile.h"
#include "tools/checkers/DummySkit.h"
#include "tools/checkers/Prohibition.h"
#include "ui/ModeChangeBlurEffect.h"

namespace Palvo::Scenes::HyphenationChecker {
namespace {

using namespace Checkers;
using PALVO::Server::Define::GameDef;

constexpr const char* kSkitTexts = "message_SKIT_check";
constexpr const char* kTypeNames[] = {"NONE", "FRONT", "BACK", "LATIN", "EM_SPACE_END"};  // by Prohibition
constexpr const char* kByteOrderMark = "\xEF\xBB\xBF";  // tells a spreadsheet that the log is UTF-8
constexpr float kPause = 1;                             // to read a message

struct Builder : Page<"HyphenationChecker"> {};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mMsgText);
    ELEMENT(Drama::MessagePanel, mDramaTxtBox);  // as wide as in a story; nobody sees it, as it only measures
    ELEMENT(Button, mSkitBtn, say("行頭禁則サーチ"), filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        Palvo::Scenes::HomeTop::ModeChangeBlurEffect::StopBlurEffect();  // or the picture behind the page could remain blurred
        mView->mMsgText->SetText("");
        mView->mDramaTxtBox->Say("", "");  // measures with the largest letters, as for a short message
        mView->mSkitBtn->onClick = bind(this, &Scene::OnClickedSkitCheck);
    }

    // Adds a line to those that are there.
    Routine Tell(String message) {
        mView->mMsgText->SetText(mView->mMsgText->text() + message + "\n");
        co_await seconds(kPause);
    }

    Routine TellAnew(String message) {
        mView->mMsgText->SetText("");
        co_await Tell(message);
    }

    Routine OnClickedSkitCheck() {
        mView->mSkitBtn->SetInteractable(false);

        co_await TellAnew(checkFilePath(kSkitTexts) + "のファイルをロードします。");
        auto entries = readCheckFile(kSkitTexts);
        co_await Tell(entries ? "ロードが完了しました。" : "ファイルが見つかりませんでした。");
        if (!entries) {
            mView->mSkitBtn->SetInteractable(true);  // for another try
            co_return;
        }

        co_await Tell("禁則文字を検索しています……");
        for (Language language : {JA, ZH}) Check(*entries, language);  // English breaks between words

        auto viewer = New<CheckViewer::Builder>();
        viewer->outputName = OutputResult();
        co_await TellAnew("結果を表示します。");

        viewer->skit = DramaManager::DummySkit::CreateForMessageList(mFindings);
        viewer->title = "行頭禁則サーチ";
        viewer->title_type = GameDef::DRAMA_TITLE_TYPE_POSITIVE;
        viewer->ChangeSceneNoReturn();
    }

    void Check(const Array<Entry>& entries, Language language) {
        LanguageScope scope(language);
        auto& box = *mView->mDramaTxtBox->txtMessage;
        auto widthOf = [&](std::string_view text) { return engine::preferredWidth(text, box.style()); };
        for (auto& entry : entries) {
            String text = Palvo::Base::Drama::Script::WithoutNotes(entry.texts[language]);
            CheckedText checked = CheckProhibition(box.node().rect().width, text, widthOf);

            // A text is told once for each fault in it. The log judges it by its last break alone.
            for (int i = 0; i < checked.findings; ++i) mFindings.add("[" + entry.key + "]\n" + text);
            if (checked.isOffending())
                mLog += Format::text("{0},\"{1}\",{2}\n", entry.key, checked.broken, kTypeNames[int(checked.type)]);
        }
    }

    // The name of the log; none when it can't be written.
    String OutputResult() {
        String name = "hyphenation_" + DateTime::local(Clock::wallMilliseconds()).text("yyyyMMddHHmm") + ".csv";
        std::string path = hyphenationLogFolder() + name.c_str();
        bool isWritten = files::write(path, kByteOrderMark + mLog);
        mFindings.add(isWritten ? "検索が終了しました。\nログは" + path + "を参照ください。" : "ログを保存できません。\n" + path);
        return isWritten ? name : nullptr;
    }

    Array<String> mFindings{Array<String>(0)};
    String mLog = "ID, 禁則テキスト, 禁則タイプ\n";
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& sheet = page(node());
    Node& messages = plate(box(sheet));
    arrange<VerticalLayoutGroup>(messages, {.x = kMargin, .y = kMargin});
    room(put(messages, mMsgText), {.growX = 1, .growY = 1});
    mMsgText->SetStyle(text(26, kWhite, TextAlign::UpperLeft));
    put(sheet, mSkitBtn);

    dock(*mDramaTxtBox.node(), {.5f, 0}, {}, {710, 280});
    mDramaTxtBox.node()->AddComponent<GroupAlpha>()->SetAlpha(0);
}

SCREEN("Debug/Tools/skit_text_checker", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::HyphenationChecker
