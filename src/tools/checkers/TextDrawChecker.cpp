// Shows every character that a file's texts use in one language, and names those that the fonts lack.
#include "engine/Font.h"
#include "model/open/Page.h"
#include "shell/scene/Screen.h"
#include "tools/checkers/CheckFile.h"

#include <unordered_set>

namespace Palvo::Scenes::TextDrawChecker {
namespace {

using namespace Checkers;

// Indexed by Language, so the order must stay that of the enum.
constexpr const char* kLabels[] = {"Ja : ", "En : ", "Zh : "};

// Control characters pass, as nothing is drawn for them. Any other character is shaped alone, and
// is lacking if that yields no glyph or the missing one.
bool isInFonts(char32_t character) {
    bool isDrawn = character >= U' ';
    if (!isDrawn) return true;

    std::vector<engine::Font::Glyph> glyphs;
    constexpr int kFrom = 0, kCount = 1, kMissingGlyph = 0;
    engine::Face face = engine::Font::faceWith(character, engine::Face::Text);
    engine::Font::shape({&character, 1}, kFrom, kCount, face, glyphs);
    return !glyphs.empty() && glyphs[0].glyph != kMissingGlyph;
}

struct Builder : Page<"TextDrawChecker"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mPrevBtn, say("＜"), top, span(.2f));
    ELEMENT(Label, mTextLoadText, top, span(.6f));
    ELEMENT(Button, mNextBtn, say("＞"), top, span(.2f));
    ELEMENT(Label, mCountText, top);
    ELEMENT(Label, mMissingText, top);
    ELEMENT(Label, mShowValueText);
    ELEMENT(Button, mChangeJpBtn, say("日本語"), bottom, span(.33f));
    ELEMENT(Button, mChangeEnBtn, say("English"), bottom, span(.33f));
    ELEMENT(Button, mChangeZhBtn, say("繁體字"), bottom, span(.33f));
    ELEMENT(Button, mBackSceneBtn, text("common_close"), wayOut);
};

// All buttons but the one that closes lead to ChangeMode, which starts CheckTextFile for the
// current file and language. That routine gathers the distinct characters over many frames, and
// ShowText then looks them up in the fonts.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mPrevBtn->onClick = bind(this, [this] { ChangeFile(-1); });
        mView->mNextBtn->onClick = bind(this, [this] { ChangeFile(1); });
        mView->mChangeJpBtn->onClick = bind(this, [this] { ChangeMode(JA); });
        mView->mChangeEnBtn->onClick = bind(this, [this] { ChangeMode(EN); });
        mView->mChangeZhBtn->onClick = bind(this, [this] { ChangeMode(ZH); });
        mView->mBackSceneBtn->onClick = bind(this, &Scene::Close);

        // The characters stand there one by one, and "<" begins no tag.
        TextStyle plain = mView->mShowValueText->style();
        plain.rich = false;
        mView->mShowValueText->SetStyle(plain);

        // The first file is named, but not checked before a button is pressed.
        mView->mTextLoadText->SetText(mTextTables.get(0));
        for (Label* label : {mView->mCountText.get(), mView->mMissingText.get(), mView->mShowValueText.get()}) label->SetText("");
    }

    // The next file has to wait for a running check. Another language stops it, and checks the file anew.
    void ChangeFile(int step) {
        if (mCheck || mTextTables.empty()) return;
        // Adding the size keeps the sum from being negative: with five files, a step of -1 from 0
        // gives 4. This holds for steps no larger than the number of files.
        mCurrentNumber = (mCurrentNumber + step + mTextTables.size()) % mTextTables.size();
        ChangeMode(mLanguage);
    }

    void ChangeMode(Language language) {
        mLanguage = language;
        // emplace destroys the old scope before it makes the new one. The other way round, the old
        // destructor would run last and set the game's language over the chosen one.
        mLanguageScope.emplace(language);
        // Two checks running at once would write to the same labels.
        mCheck.Stop();
        mCheck = mView->StartRoutine(CheckTextFile(mTextTables.get(mCurrentNumber)));
    }

    // The name is taken by value, so that the routine owns it across the frames it waits.
    Routine CheckTextFile(String name) {
        mView->mTextLoadText->SetText(name);
        std::u32string all, distinct;
        for (auto& entry : readCheckFile(name).value_or(nullptr)) all += Format::codePoints(entry.texts[mLanguage]);

        std::unordered_set<char32_t> seen;
        // 250 characters go by 2 a frame, and 500000 by 1000, which takes 500 frames. The lower
        // bound matters below 100 characters, where the division gives 0 and the remainder below
        // would divide by it.
        size_t charactersAFrame = std::clamp<size_t>(all.size() / 100, 1, 1000);  // a check takes about 100 frames
        for (size_t i = 0; i < all.size(); ++i) {
            if (i % charactersAFrame == 0) {
                ShowProgress(i, all.size());
                co_await nextFrame();
            }
            // The set only tells whether a character is new. The string keeps them in the order in
            // which they first appear.
            bool isNew = all[i] != U'\n' && seen.insert(all[i]).second;
            if (isNew) distinct += all[i];
        }
        ShowProgress(all.size(), all.size());
        // Lets the full count be seen for a frame before ShowText, which shapes all the distinct
        // characters in one go.
        co_await nextFrame();
        ShowText(distinct);
    }

    void ShowProgress(size_t done, size_t all) {
        mView->mCountText->SetText(Format::text("{0}{1} / {2}", kLabels[mLanguage], done, all));
    }

    void ShowText(const std::u32string& characters) {
        String missing = "";
        for (char32_t character : characters)
            if (!isInFonts(character)) missing += Format::text(" U+{0:X4}", uint32_t(character));
        // With nothing missing the label is set to an empty text, which also clears what an
        // earlier check left there.
        if (!missing.empty()) missing = "No glyph:" + missing;
        mView->mMissingText->SetText(missing);
        mView->mShowValueText->SetText(Format::utf8(characters));
    }

    void OnDestroyScene() override {
        mLanguageScope.reset();  // gives the game its own language back before the next screen lays out its texts
        Screen::OnDestroyScene();
    }

    // Listed once, when the scene is made, and const, so mCurrentNumber stays a valid index. Files
    // added later don't appear until the page is opened again.
    const Array<String> mTextTables = checkFileNames();
    int mCurrentNumber = 0;
    Language mLanguage = JA;
    // Empty until the first check, so that merely opening the page leaves the language of texts
    // alone.
    std::optional<LanguageScope> mLanguageScope;
    RunningRoutine mCheck;
};

SCREEN("Prefabs/UI/TextDrawChecker/TextDrawChecker", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::TextDrawChecker
