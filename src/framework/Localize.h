#pragma once

#include "common/Singleton.h"
#include "framework/ab/Define.h"

namespace Palvo::Base::Localize {

// The languages, as the server numbers them.
enum : int { Japanese, English, SimplifiedChinese, TraditionalChinese };
inline constexpr int kLanguages[] = {Japanese, English, TraditionalChinese};  // those that the game has

// Chooses the language of the game, and reads its texts.
class Manager : public RORUR::Common::Singleton<Manager> {
public:
    static int Language();                  // -1 before one is chosen
    static void SetLanguage(int language);  // remembers it, too; what is on the screen keeps its language until it is made again
    static RORUR::Ab::Define::Language LanguageAb() { return ConvertServerToAb(Language()); }
    static RORUR::Ab::Define::Language ConvertServerToAb(int languageCode);
    static int GetInternationalSystemLanguage();  // the language of the device, for a first run
    static void InitForJapan() { SetLanguage(Japanese); }
    static void InitForInternational();  // uses the remembered language, or that of the device
    static void LoadTexts();             // in the language that was chosen; in Japanese before that

    bool isInited() const { return mInited; }
    void OnStart() override;

    String customTag = "ui";  // the tags of keywords in rich texts, with "|" between them

private:
    Routine Choose();
    bool mInited = false;
};

// "ja-JP", "en-US" or "zh-TW".
const char* ConvertLangToCultureName(int language);

}  // namespace Palvo::Base::Localize
