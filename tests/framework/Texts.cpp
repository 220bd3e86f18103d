/*
 * Checks how texts are looked up, filled in and translated, and how labels adapt to the language.
 * Texts come from a class-wide table, either given as JSON or loaded for the current language.
 * That language is kept in the preferences, so tests set or delete it there before they start the
 * localizer. Errors that a test provokes are announced beforehand.
 */
#include "common/AppSettings.h"
#include "engine/Prefs.h"
#include "engine/ui/Label.h"
#include "framework/FontReplace.h"
#include "framework/Localize.h"
#include "framework/text/Manager.h"
#include "tests/Hand.h"
#include "tests/Log.h"

#include <gtest/gtest.h>

using RORUR::Text::Manager;
using Localizer = Palvo::Base::Localize::Manager;
using Palvo::Base::Localize::English, Palvo::Base::Localize::Japanese, Palvo::Base::Localize::TraditionalChinese;

TEST(Texts, putsInArgumentsOtherTextsAndKeywords) {
    expectError("no icon");
    Manager::Initialize("icon|ui");
    Manager::SetJson(
        R"({"two":"{0} と {1:N0}","braces":"{{{0}}}","tags":"[arg 1]/[arg 2]/[arg x]/[key   name ]/[sys s]/[KEY name]/[key na-me]",
        "name":"<{0}>","icons":"[icon a][ui b] [icon]","number":12,"name":"[arg 0]!"})");

    // Too few arguments leave the whole text as it is, and without any, double braces stay double.
    // Arguments go in before keywords: a keyword within an argument is replaced, but the "[arg 0]"
    // that "[key name]" brings in stays. Of the two entries called "name", the later one counts.
    const struct {
        String shown, expected;
    } cases[] = {
        {T("two", "A", 1234567), "A と 1,234,567"},
        {T("two", "A"), "{0} と {1:N0}"},
        {T("braces"), "{{{0}}}"},
        {T("braces", 5), "{5}"},
        {T("tags", "x", "y"), "y/[arg 2]/[arg x]/[arg 0]!/[未設定]/[KEY name]/[key na-me]"},
        {T("two", "[key number]", 1), "12 と 1"},
        {T("number"), "12"},
        {Manager::Process("{{[key number]}}"), "{12}"},
        {Manager::Process(nullptr), ""},
    };
    for (auto& c : cases) EXPECT_EQ(c.shown, c.expected);

    Manager::SetOnCustomKeyword([](String body, int index, int length, String tag, String key) {
        return tag == "icon" ? body.substr(0, index) + "<" + key + ">" + body.substr(index + length) : body;
    });
    EXPECT_EQ(T("icons"), "<a>[ui b] [icon]");
    // A handler that throws leaves the text as it was.
    Manager::SetOnCustomKeyword([](String, int, int, String, String) -> String { throw std::runtime_error("no icon"); });
    EXPECT_EQ(T("icons"), "[icon a][ui b] [icon]");
}

TEST(Texts, changeTheirLanguageWhileTheGameRuns) {
    expectError("Unexpected Language Type. 11");
    EXPECT_EQ(T("common_cancel"), "キャンセル");
    // Numbers out of range are moved to the nearest end, 15 to 11 and -3 to 0. No language belongs
    // to 11, so it reports an error and shows English.
    for (auto [set, kept, text] : {std::tuple(1, 1, "Cancel"), {3, 3, "取消"}, {15, 11, "Cancel"}, {-3, 0, "キャンセル"}}) {
        Localizer::SetLanguage(set);
        EXPECT_EQ(Localizer::Language(), kept);
        EXPECT_EQ(Prefs::GetInt("language_"), kept);
        EXPECT_EQ(T("common_cancel"), text);
    }
}

TEST(Texts, startInTheLanguageOfTheDevice) {
    for (auto [device, language] :
        {std::pair("zh_TW.UTF-8", TraditionalChinese), {"zh_CN.UTF-8", English}, {"ja_JP.UTF-8", English}}) {
        setenv("LANG", device, 1);
        // A language kept from the round before would win over that of the device.
        Prefs::DeleteKey("language_");
        Localizer::InitForInternational();
        EXPECT_EQ(Localizer::Language(), language) << device;
    }
    Prefs::SetInt("language_", TraditionalChinese);
    Node* managers = Node::Create("Managers");
    managers->AddComponent<Palvo::Base::AppSettings::Manager>();
    managers->AddComponent<Localizer>();
    EXPECT_FALSE(Localizer::Instance()->isInited());

    settle(3);
    EXPECT_TRUE(Localizer::Instance()->isInited());
    EXPECT_EQ(T("common_cancel"), "取消");
    EXPECT_EQ(Localizer::LanguageAb(), RORUR::Ab::Define::Language::zh_hant);
}

TEST(Texts, inTheDesignersFontsGetMoreRoomAbroad) {
    auto made = [](const char* font, bool own) {
        // Created inactive, so that font, key and settings are in place before the components wake
        // up.
        Node* node = Node::Create("text", nullptr, false);
        auto* label = node->AddComponent<Label>();
        label->SetStyle({.font = font});
        auto* replace = node->AddComponent<Palvo::Base::Localize::FontReplace>();
        replace->m_MultilingualKey = "common_cancel";
        replace->m_ConfigEn = {own, 1.5f};
        node->SetActive(true);
        return label;
    };
    Localizer::SetLanguage(Japanese);
    EXPECT_EQ(made("design-bold", true)->style().lineSpacing, 1);

    Localizer::SetLanguage(English);
    // Without a setting of its own, a designers' font gets 1.2 instead of the given 1.5.
    EXPECT_EQ(made("design-bold", false)->style().lineSpacing, 1.2f);
    EXPECT_EQ(made("design-demibold", true)->style().lineSpacing, 1.5f);
    EXPECT_EQ(made("other", false)->style().font, "other");
    EXPECT_EQ(made("other", false)->text(), "Cancel");
}
