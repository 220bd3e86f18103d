#include "framework/Localize.h"

#include "common/AppSettings.h"
#include "common/TextTables.h"
#include "engine/Files.h"
#include "engine/LineEnds.h"
#include "engine/Log.h"
#include "engine/Prefs.h"
#include "engine/Text.h"
#include "engine/device/Device.h"
#include "framework/text/Manager.h"

namespace Palvo::Base::Localize {
namespace {

using AbLanguage = RORUR::Ab::Define::Language;
using Texts = RORUR::Text::Manager;

constexpr const char* kKey = "language_";
constexpr int kLastLanguage = 11;  // the highest number that a server may send

int language_ = -1;

const char* folderOf(int language) { return language == Japanese ? "Ja" : language == TraditionalChinese ? "ZhTw" : "En"; }

void addTable(const char* folder, const char* name) {
    auto table = files::read(files::contentFolder() + "/resources/Text/" + folder + "/" + name + ".json");
    if (table) Texts::AddJson(*table);
    else
        logError("Palvo.Base.Localize.Manager::switchTextTable : Null Referece of Table[", name,
            "]\nPlease Check whether txt files were converted!\n");
}

}  // namespace

const char* ConvertLangToCultureName(int language) {
    if (language == Japanese) return "ja-JP";
    if (language == English) return "en-US";
    if (language == TraditionalChinese) return "zh-TW";
    logError("Unexpected Language Type. ", language);
    return "ja-JP";
}

int Manager::Language() { return language_; }

void Manager::SetLanguage(int language) {
    language_ = std::clamp(language, 0, kLastLanguage);
    Prefs::SetInt(kKey, language_);
    LoadTexts();
}

AbLanguage Manager::ConvertServerToAb(int languageCode) {
    return languageCode == TraditionalChinese ? AbLanguage::zh_hant : languageCode == English ? AbLanguage::en : AbLanguage::ja;
}

int Manager::GetInternationalSystemLanguage() {
    String name = engine::Device::get().locale();
    logInfo("GetSystemLanguage: ", name);
    bool traditional = name == "zh_TW" || name == "zh_HK" || name == "zh_MO" || name.startsWith("zh_Hant");
    return traditional ? TraditionalChinese : English;
}

void Manager::InitForInternational() {
    language_ = Prefs::GetInt(kKey, -1);
    SetLanguage(language_ == -1 ? GetInternationalSystemLanguage() : language_);
}

void Manager::LoadTexts() {
    int language = std::max(language_, 0);
    Texts::Initialize("");  // only for a screen that runs without the rest of the game: after OnStart() it does nothing
    Texts::Clear();
    for (const char* table : kTextTables) addTable(folderOf(language), table);

    // Not by T(): if no text could be loaded, T() would come back here, again and again.
    engine::setWholeWords(Texts::GetTextOriginal("line_whole_words"));
    engine::setTextLanguage(ConvertLangToCultureName(language));
}

void Manager::OnStart() {
    Texts::Terminate();  // texts may have been loaded before, without `customTag`
    Texts::Initialize(customTag);
    Choose();
}

// Waits for the settings of the program, which are read when it starts.
Routine Manager::Choose() {
    while (!AppSettings::Manager::Instance() || !AppSettings::Manager::Instance()->isInited()) co_await nextFrame();
    InitForInternational();
    mInited = true;
}

}  // namespace Palvo::Base::Localize
