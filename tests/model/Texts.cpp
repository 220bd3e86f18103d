/*
 * Checks the texts for numbers, gains, grades and prizes, and whether what the user holds covers a
 * price. The functions take plain values or records, but their results also depend on the
 * language, the master data and the resources in Context, so tests set these first.
 */
#include "api/MasterPlayer.h"
#include "api/Prize.h"
#include "common/RecordJson.h"
#include "engine/T.h"
#include "framework/Localize.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/ext/ParamTexts.h"
#include "model/ext/Prizes.h"
#include "tests/model/GameData.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;

namespace {

TEST(Texts, ofNumbers) {
    EXPECT_EQ(LocalizedNumberFormat(1234567), "1,234,567");
    EXPECT_EQ(LocalizedNumberFormat(0, true), "-");
    EXPECT_EQ(LocalizedNumberFormat4Cost(1500), "-1,500");
    // A cost that is already negative does not get a second minus.
    EXPECT_EQ(LocalizedNumberFormat4Cost(-20), "-20");
    EXPECT_EQ(LocalizedNumberFormat4RedCost(1500), "<color=#ff0000>-1,500</color>");
    EXPECT_EQ(LocalizedNumberWithSign(12), "+12");
    EXPECT_EQ(LocalizedNumberWithSign(12, true), "12");
    EXPECT_EQ(LocalizedNumberWithSign(-3), "-3");
    // Unlike the localized form, this one has no separator for thousands.
    EXPECT_EQ(NumberWithSign(12345), "+12345");
    // The number is read in groups of three digits: 300 is cut to 255 (ff), 128 is 80 and 000 is
    // 00. A colour of 0 leaves the text as it is.
    EXPECT_EQ(ApplyRichTextColor("a", 300128000), "<color=#ff8000>a</color>");
    EXPECT_EQ(ApplyRichTextColor("a", 0), "a");
    // Too large for an int, so the result stops at the highest one.
    EXPECT_EQ(Ceil(1e20f), 2147483647);
    EXPECT_EQ(Truncate(-2.9f), -2);
}

// Four numbers make one skill with two gains, a type and an amount for each.
Skills skills(std::initializer_list<std::array<int, 4>> gains) {
    Skills made;
    for (auto& [type1, gain1, type2, gain2] : gains) {
        auto skill = New<Common::SSvPlayerSkillBase>();
        skill->eff_val11 = type1;
        skill->eff_val12 = gain1;
        skill->eff_val41 = type2;
        skill->eff_val42 = gain2;
        made.add(skill);
    }
    return made;
}

TEST(Texts, ofParametersAndGrades) {
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    // Type 2 occurs twice and adds up to 3 + 4 = 7. Type 5 gains 0, and the 4 has no type, so both
    // are left out. The order is that of the types.
    auto some = skills({{2, 3, 5, 0}, {1, 2, 0, 4}, {2, 4, 0, 0}});
    EXPECT_EQ(GetParamUpTotalString(some), "Dribbling +2, Shooting +7");
    EXPECT_EQ(GetParamUpTotalString({}), "");
    EXPECT_EQ(GetParamUpString(9, 0), "Rushing out +");
    EXPECT_EQ(GetParamUpString(29, -3), "Unknown -3");
    // The second list gives the types that come first, 4 and 7, but the amounts are from the first
    // list, so 7 has 0. Type 1 follows, and pairs of 0 fill up to eight.
    auto gains = GetWearParamUpString(skills({{1, 3, 4, 2}}), skills({{4, 5, 7, 1}}));
    std::string text;
    for (auto& [type, gain] : gains) text += Format::text("{0}:{1} ", type, gain);
    EXPECT_EQ(text, "4:2 7:0 1:3 0:0 0:0 0:0 0:0 0:0 ");
    // 0 and 25 lie outside the grades of ExtGradeStr and add nothing. gradeMark goes on to SS1 at
    // 25 and stops at SS9.
    EXPECT_EQ(ExtGradeStr(1) + ExtGradeStr(2) + ExtGradeStr(24) + ExtGradeStr(0) + ExtGradeStr(25), "G－G  S＋");
    EXPECT_EQ(gradeMark(2) + gradeMark(24) + gradeMark(25) + gradeMark(34), "GS＋SS1SS9");
}

Ref<SSvPrize> prize(int type, int id, int num) {
    auto made = New<SSvPrize>();
    made->type = type;
    made->id = id;
    made->num = num;
    return made;
}

TEST(Texts, ofPrizes) {
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    useMaster(
        R"({"Item": [{"item_id": 10010049, "name": "Ball", "info": "Round", "category": 4}, {"item_id": 7, "info": "A house"}],
        "TownTile": [{"tile_id": 7, "name": "House"}], "Headcoach": [{"headcoach_id": 5, "name": "Coach", "comment": "Old"}]})");

    // The text with a number shows an icon where there is one, otherwise the name. A building has
    // its name from TownTile but its info from the item with the same id.
    struct {
        int type, id;
        const char *name, *info, *label, *withNum;
    } cases[] = {
        {2, 10010049, "Ball", "Round", "Ball", "Ball ×1,500"},
        {2, 10010046, "", "", "None", "[cus icon=icon_medal_bronze] ×1,500"},
        {4, 0, "Money", "To train players and run your club.", "Money", "[cus icon=icon_coin] ×1,500"},
        {17, 0, "Money", "To train players and run your club.", "Money", "[cus icon=icon_z_money] ×1,500"},
        {5, 7, "House", "A house", "Building", "House ×1,500"},
        {12, 5, "Coach", "Old", "None", "Coach ×1,500"},
        {10, 5, "", "", "None", " ×1,500"},
    };

    for (auto& c : cases) {
        auto one = prize(c.type, c.id, 1500);
        EXPECT_EQ(GetPrizeName(one), c.name) << c.type;
        EXPECT_EQ(GetPrizeInfo(one), c.info) << c.type;
        EXPECT_EQ(ToLbl(one), c.label) << c.type;
        EXPECT_EQ(GetItemIconTagWithNum(one), c.withNum) << c.type;
    }
    EXPECT_EQ(GetPrizeNameWithNum(prize(4, 0, 1500)), "Money ×1,500");
    EXPECT_EQ(ToUIDialogType(prize(2, 10010049, 1)), Scenes::Dialog::Resource::TicketLoandeal);

    // Without resource info nothing can be paid.
    EXPECT_FALSE(HasEnuf(prize(4, 0, 1)));
    Context::SetResourceInfo(wire::fromJson<SSvResourceInfo>(R"({"coin": 499, "cp": 3})"));
    EXPECT_FALSE(HasEnuf(prize(4, 0, 500)));
    EXPECT_TRUE(HasEnuf(prize(3, 0, 3)));
    // The second prize is what the user holds. Type and id must both match, and an equal number is
    // enough.
    EXPECT_TRUE(HasEnuf(prize(2, 9, 3), prize(2, 9, 3)));
    EXPECT_FALSE(HasEnuf(prize(2, 9, 3), prize(2, 8, 3)));
    EXPECT_FALSE(IsPrizeTypeCoinInMode(17));
}

}  // namespace
