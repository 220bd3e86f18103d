/*
 * Fills player, coach and wear cards from a freshly signed squad and reads back the text, colour
 * or alpha that they show. The Cards fixture gives each test its own career and one page with a
 * card of each kind. A test sets up a record or picks a mode, calls PopulateData and looks at the
 * result. The lights of the star cards are tested apart, without the fixture.
 */
#include "api/Career.h"
#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Kit.h"
#include "api/Player.h"
#include "api/Staff.h"
#include "chara3d/PhotoHead.h"
#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/ui.h"
#include "engine/ui/Probe.h"
#include "model/ClManagerData.h"
#include "model/ClWearData.h"
#include "model/Context2.h"
#include "model/UniformSetting.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/rules/Squad.h"
#include "tests/Hand.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/model/GameData.h"
#include "widgets/cards/CardShader.h"
#include "widgets/cards/ManagerDetailShield.h"
#include "widgets/cards/PlayerDetailShield.h"
#include "widgets/cards/WearDetailShield.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using Palvo::ClManagerData, Palvo::ClWearData;

namespace {

struct View : Component {
    ELEMENT(PlayerDetailShield, mPlayer);
    ELEMENT(ManagerDetailShield, mManager);
    ELEMENT(WearDetailShield, mWear);
};

// The master has to be loaded first, because the squad is signed from it. The tests take
// players[0] as the goalkeeper and players[5] as a back.
struct Cards : testing::Test {
    Cards() {
        useWholeMaster();
        career.is_own = 1;
        sandbox::signSquad(career, sandbox::Master());
        view = CreateFromTemplate<View>("view", Look::Page);
    }
    sandbox::Career career;
    View* view;
};

}  // namespace

TEST_F(Cards, showPlayersInTheKitOfTheirClub) {
    openBundles();
    // Takes the colour of the field players first, then that of the goalkeeper.
    auto kitIn = [](int field, int keeper) {
        auto kit = New<SSvTeamEditDispUniform>();
        kit->shirt_id = 1001;
        kit->shirt_color_1 = field;
        kit->gk_color = keeper;
        return kit;
    };
    auto shirt = [this] { return view->mPlayer.node()->FindBelow("mShirtImg1")->GetComponent<RawImage>()->color(); };
    auto keeper = career.players[0];
    auto back = career.players[5];
    // Without a kit in its options a card takes the club's from the context: 22 for the back, 26
    // for the goalkeeper.
    Palvo::Context2::SetClubUniform(kitIn(22, 26));
    view->mPlayer->PopulateData(back);
    EXPECT_EQ(shirt(), ColorDef::GetUniformColor(22));

    view->mPlayer->PopulateData(keeper);
    EXPECT_EQ(shirt(), ColorDef::GetUniformColor(26));
    // A kit passed with the options wins over the club's, so the back turns from 22 to 15.
    view->mPlayer->PopulateData(back, PlayerDetailShield::MixMode, {.mKit = Palvo::UniformSetting::Home(kitIn(15, 4))});
    EXPECT_EQ(shirt(), ColorDef::GetUniformColor(15));
}

TEST_F(Cards, tellWhatTheModeOfAPlayerIsFor) {
    using P = PlayerDetailShield;
    auto player = career.players[5];
    // The texts are what the whole card shows, joined by blanks. Since one card goes through all
    // these modes in turn, a part that an earlier mode left visible would appear in the next text.
    const struct {
        P::DisplayMode mode;
        const char* shown;
    } cases[] = {
        {P::Condition, "LSB Lv.40 羽生田"},
        {P::PlayerImg, "E＋ 3422 羽生田"},
        {P::MixMode, "LSB Lv.40 羽生田"},
        {P::PlayStyle, "1 攻撃的SB 羽生田"},
        {P::Tactics, "バランス 羽生田"},
        {P::NationalFlag, "日本 羽生田"},
        {P::ConditionGradeRank, "LSB E＋ 3422 羽生田"},
        {P::Skill, "1 E Lv.1 スルーパス"},
        {P::LimitBreak, "LSB Lv.40 なし 羽生田"},
        {P::TransferTraining, "－ LSB Lv.40 羽生田"},
        {P::Club, "霧島台ローヴァーズ 羽生田"},
        {P::Ability, "1 攻撃的SB 北浜の星／偉大な主将 羽生田"},
    };

    for (auto& c : cases) {
        view->mPlayer->PopulateData(player, c.mode);
        EXPECT_EQ(shown("mPlayer"), c.shown) << c.mode;
        EXPECT_EQ(flaws(), "");
    }
}

TEST_F(Cards, sayWhyAPlayerCantBeUsed) {
    auto& card = *view->mPlayer;
    auto player = career.players[4];
    card.PopulateData(player);
    card.SetCoverLabel(PlayerDetailShield::Label::isTROVEX, "Cup");
    EXPECT_TRUE(shown("mPlayer").find("Cup") != std::string::npos);

    player->inj_week = 3;
    card.PopulateData(player);
    EXPECT_EQ(shown("mStatusTxt"), "全治3週");
    card.SetCoverLabel(PlayerDetailShield::Label::isRental);
    EXPECT_EQ(shown("mStatusTxt"), "") << "only the sign of a rental is left";
    // Filling the card anew brings the injury's cover back, and a change of mode must not put its
    // caption under it.
    card.PopulateData(player);
    card.ChangeMode(PlayerDetailShield::PlayStyle);
    EXPECT_FALSE(engine::Probe::find("mCaptionTxt")) << "it would shine through the cover's text";

    player->inj_week = 0;
    card.PopulateData(player);
    EXPECT_EQ(shown("mStatusTxt"), "");
    // An injury isn't the only cause for mInjuryGo: a value of 0 in mScModeActPt shows it too,
    // though inj_week is 0 by now.
    card.PopulateData(player, PlayerDetailShield::MixMode, {.mScModeActPt = 0});
    EXPECT_TRUE(engine::Probe::find("mInjuryGo"));
}

TEST_F(Cards, showTheFaceFromThePhoto) {
    auto player = career.players[0];
    player->d_type = PALVO::Server::Define::GameDef::PLAYER_DATA_TYPE_EDIT;
    view->mPlayer->PopulateData(player);
    EXPECT_FALSE(engine::Probe::find("mRorizIrodiImg"));
    // One pixel of four bytes; which ones is of no account, as only the visibility of the images
    // is checked.
    auto photo = engine::Texture::fromPixels(1, 1, reinterpret_cast<const uint8_t*>("abcd"));
    // The path holds the player's id, and the file has to be there before the card is filled
    // again.
    files::write(
        files::dataFolder() + "/RorizIrodi/dat_" + std::to_string(player->uniq_id) + "/icon.png", engine::Graphics::png(*photo));
    view->mPlayer->PopulateData(player);
    EXPECT_TRUE(engine::Probe::find("mRorizIrodiImg"));
    EXPECT_FALSE(engine::Probe::find("mPlayerImg"));
    Palvo::Base::PhotoVantu::Head::Delete(player->uniq_id);
}

TEST_F(Cards, areTappedUnlessTheyAreBlocked) {
    int taps = 0;
    auto& card = *view->mPlayer;
    card.SetActive(false);
    card.PopulateData(career.players[0]);  // before it is first seen
    card.SetActive(true);
    card.mOnClick = bind(&card, [&] { ++taps; });
    press("mPlayer");
    card.SetBlockRay(true);
    press("mPlayer");
    EXPECT_EQ(taps, 1);
    // Rays are unblocked again first, so that SetTouchable alone accounts for the missing tap.
    card.SetBlockRay(false);
    card.SetTouchable(false);
    press("mPlayer");
    EXPECT_EQ(taps, 1);
}

// A card that somebody looks at must not go out and come back for one more picture.
TEST_F(Cards, staySeenWhileAnotherPictureIsLoaded) {
    openBundles();
    auto player = career.players[5];
    // Two signs, so that there is something to take turns.
    player->bonus = Array<Ref<SSvBonusRate>>(0);
    for (const char* sign : {"item_ic_00", "cup_emblem_l10300001"}) {
        player->bonus.add(New<SSvBonusRate>());
        player->bonus.last()->img = sign;
    }
    view->mPlayer->PopulateData(player);
    view->mWear->PopulateData(New<ClWearData>(Array<int>{1, 22, 3, 1}));
    settle();
    EXPECT_EQ(view->mPlayer->alpha(), 1);
    EXPECT_EQ(view->mWear->alpha(), 1);

    // Changes the wear card while it is fully visible, which must not dim it.
    view->mWear->SetRemoveCover();
    for (int i = 0; i < 150; ++i) {  // the signs of events take turns
        // ASSERT ends the test at the first frame in which a card dims, and i names that frame.
        ASSERT_EQ(view->mPlayer->alpha(), 1) << i;
        ASSERT_EQ(view->mWear->alpha(), 1) << i;
        settle(1);
    }
}

TEST_F(Cards, tellOfCoachesAndWear) {
    using M = ManagerDetailShield;
    auto coach = New<ClManagerData>(career.headcoaches[0]);
    const struct {
        M::DisplayMode mode;
        const char* shown;
    } modes[] = {
        {M::Face, "監督 北浜ユナイテッド元主将 佐久間 修"},
        {M::Tactics, "Lv.2 バランス 佐久間 修"},
        {M::Formation, "4-2-2-2 佐久間 修"},
        {M::NationalFlag, "日本 佐久間 修"},
        {M::AssistantCoach, "Lv.1 佐久間 修"},
    };
    for (auto& c : modes) {
        view->mManager->PopulateData(coach, c.mode);
        EXPECT_EQ(shown("mManager"), c.shown);
    }

    using W = WearDetailShield;
    // The first number is the record's own id and 22 the kind of wear; 3 is the one that shows up
    // as 3/5.
    auto wear = New<ClWearData>(Array<int>{1, 22, 3, 1});
    for (auto [mode, expected] : {std::pair(W::WearType, "DF 頭 改良 3/5 岩壁のヘッドギア"),
             {W::Buff, "改良 3/5 岩壁のヘッドギア"}, {W::PlayStyle, "DF 頭 マンマーク 岩壁のヘッドギア"}}) {
        view->mWear->PopulateData(wear, mode);
        EXPECT_EQ(shown("mWear"), expected);
    }

    view->mWear->SetNameCover("佐伯", 3);
    EXPECT_EQ(shown("mCoverText"), "佐伯");
}

TEST_F(Cards, showHowMuchBetterAnAssistantGot) {
    auto result = New<HumanRsrc::SSvGachaPrizeResultHeadcoach>();
    result->headcoach = career.headcoaches[0];
    for (auto [before, now, expected] : {std::tuple(1, 1, "Lv.1"), {1, 2, "Lv.1 → 2"}}) {
        result->pre_level = before;
        // The arrow appears only when the level differs from pre_level: 1 and 1 give Lv.1, 1 and 2
        // give Lv.1 → 2.
        result->headcoach->assistant->ac_lv = now;
        view->mManager->PopulateData(result);
        EXPECT_EQ(shown("mAcLvTxt"), expected);
    }
}

TEST(SixStars, haveLightsOnceTheirFilesAreThere) {
    using namespace Palvo::Common::UI;
    boot();
    openBundles();
    auto frame = New<CardShaderPropertySetter>();
    auto star = New<CardShaderPropertySetter>();
    constexpr int kUnknown = 77;  // falls back on the first

    MaterialSetter::SetBaseMaterial(*frame, kUnknown);
    AnimatorSetter::SetBaseAnimator(*frame, kUnknown);
    MaterialSetter::SetStarMaterial(*star, 6);
    AnimatorSetter::SetStarAnimator(*star);
    // Materials and animators have been asked for, but their files need frames to arrive.
    settle();

    for (auto& lights : {frame, star}) {
        engine::DrawList list;
        // Starts from an empty list, so a mark above 0 means that these lights have drawn
        // something.
        list.clear();
        lights->Draw(list, {0, 0, 100, 100});
        EXPECT_GT(list.mark(), 0u);
    }
}
