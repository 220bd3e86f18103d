/*
 * Plays event scenes over a match that is held, and looks at what they show and what they leave
 * behind. A test asks for a scene by its number, the scene player takes it up some frames later,
 * and the test then lets time pass and reads the player's camera, its actors and their hands.
 * Other tests use the same held match to choose actors and to dress player models. The ones at the
 * end need no match: they go through tables for the choice of a goal scene and for the level of
 * detail.
 */
#include "match/cutscene/MatchEventScenes.h"

#include "api/GameDef.h"
#include "engine/space/Camera.h"
#include "match/AbPackage.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchLodCtrl.h"
#include "match/actors/MatchPlayer.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "match/cutscene/MatchCast.h"
#include "matchcore/Pitch.h"
#include "tests/Hand.h"
#include "tests/match/director/Showcase.h"
#include "ui/AbName.h"

#include <gtest/gtest.h>

using enum SCENE_ACTORTYPE_ID;

namespace {

constexpr MTC_TEAM_SIDE kHome = MTC_TEAM_SIDE_HOME, kAway = MTC_TEAM_SIDE_AWAY;

// The match is held, and scenes are played by hand.
struct EventScenes : testing::Test {
    // Initialised in the order of declaration: the player is reached through the match, so the
    // match must come first.
    MatchManager& match = watchShowcase(5);
    MEventScenePlayer& player = match.scenes().scenePlayer();

    void SetUp() override {
        // The match has to run for these waits to end, so it is held only afterwards. If they
        // fail, GoogleTest does not run the body of the test.
        ASSERT_TRUE(playUntil([&] { return !match.m_startwait && !match.m_HistorySkipMode; }));
        match.m_is_pause_debug = true;
    }

    void begin(int id) {
        // The callback may run after this function has returned, so it keeps a pointer to the
        // match itself and nothing of the stack. Roles alternate between the teams: role 4 goes to
        // side 0 as player 2, role 5 to side 1 as player 2.
        auto assignActors = [match = &match] {
            for (int role = int(MN1); role < int(NUM); ++role) {
                auto* actor = match->cast().player(MTC_TEAM_SIDE(role % 2), role / 2);
                match->scenes().scenePlayer().AssignSceneActor(SCENE_ACTORTYPE_ID(role), actor);
            }
        };
        // Every scene is requested as a GOAL, whatever it shows, since here only the number
        // matters.
        match.scenes().RequestScenePlay({MatchEventScenes::GOAL, id, unbound(assignActors)});
        ASSERT_TRUE(playUntil([&] { return player.sceneId() == id; }));
    }
    void playTo(float time) {
        // The time is counted from the start of the scene and not from the last call.
        ASSERT_TRUE(playUntil([&] { return player.playTime() >= time; }));
    }
    MatchHumanModelUtil& human(SCENE_ACTORTYPE_ID role) { return dynamic_cast<MatchHumanModelUtil&>(*player.actor(role)); }

    // What is seen of a hand and in it.
    static std::string shownOn(const Node* hand) {
        // Names the active children in their order, each with a space after it. Hidden parts are
        // left out, which is how the tests tell a hidden part from a missing one.
        std::string all;
        for (auto& part : hand->children())
            if (part->active()) all += std::string(part->name().view()) + " ";
        return all;
    }
};

TEST_F(EventScenes, keepTheCameraOnTheirPeopleAndOutOfThem) {
    for (int id : {2, 5, 6, 13, 32, 36, 40, 49, 52, 62, 90, 91, 93, 10000, 10001, 10002, 10003, 10004, 20001, 20002, 20003, 20004,
             20005, 20006, 20007, 20008}) {
        SCOPED_TRACE(id);
        // Scenes above kBuiltInScenes come in packages of their own, which must be there before
        // the scene is asked for.
        if (id > kBuiltInScenes) LoadAbPackage(AbName::Match::MatchEventSceneConfigPrefab(id));
        settle(3);
        begin(id);

        // A copy, so that the roles to check stay the same to the end of the scene.
        const SceneActorAssign scene = *player.GetSceneSettings(id);
        int frames = 0;
        for (; player.state() == MEventScenePlayer::PLAYING; ++frames) {
            Vec3 eye = player.camera().node().position();
            ASSERT_TRUE(eye.y > .3f && Pitch::isInsideStadium(eye)) << frames;

            bool seesSomebody = false;
            for (auto role = UMP; role < NUM; role = SCENE_ACTORTYPE_ID(int(role) + 1)) {
                if (role == BAL || !scene.actor(role).assign_flag) continue;
                // Everybody the scene assigns has to be on show in every frame, the ball aside.
                ASSERT_TRUE(human(role).node().active()) << "no clip for role " << int(role);
                Vec3 head = human(role).figure().head()->position();
                Vec3 seen = player.camera().WorldToViewport(head);
                // The eye keeps .9 metres from every head, seen or not. To be seen, one head
                // within the middle four fifths of the width is enough.
                ASSERT_GT((head - eye).length(), .9f) << frames;
                seesSomebody |= seen.z > 0 && std::abs(seen.x - .5f) < .4f && std::abs(seen.y - .5f) < .45f;
            }
            ASSERT_TRUE(seesSomebody) << frames;
            pass(.1f);
        }
        // The steps are .1 seconds, so a scene must last about three and a half seconds at least.
        EXPECT_GE(frames, 35);
    }
}

TEST_F(EventScenes, showOneCardAfterTheOtherAndLeaveNothingBehind) {
    begin(5);
    Node* hand = human(UMP).figure().rightHand();
    std::string bare = shownOn(hand);
    // Both cards hang on the hand by now, still hidden: they are in this count but not in the
    // names above. That is why two children fewer are expected after the scene.
    int parts = hand->childCount();
    playTo(1.7f);
    EXPECT_EQ(shownOn(hand), bare + "ch_cmn_card_01 ");
    playTo(3.4f);
    EXPECT_EQ(shownOn(hand), bare + "ch_cmn_card_00 ");

    // A scene cut short has to clean up just as one that ends: the cards are gone, the umpire is
    // hidden and the match is no longer paused for it.
    match.scenes().SkipScene();
    settle(3);
    EXPECT_EQ(player.state(), MEventScenePlayer::DL_OK);
    EXPECT_EQ(hand->childCount(), parts - 2);
    EXPECT_FALSE(match.cast().umpire()->node().active());
    EXPECT_FALSE(match.m_is_pause_event_scene);
}

TEST_F(EventScenes, closeAHandAndOpenItAgain) {
    begin(50);
    Node* hand = human(MN1).figure().rightHand();
    std::string own = shownOn(hand);
    playTo(3.3f);
    // The closed hand takes the place of the open one, which is only hidden and comes back half a
    // second later.
    EXPECT_EQ(shownOn(hand), "ch_cmn_handr_01 ");
    playTo(3.8f);
    EXPECT_EQ(shownOn(hand), own);
}

TEST_F(EventScenes, loopTheTrophyBeforeAStillCamera) {
    begin(kTrophyScene);
    // Skipping does not end this scene but takes it to 1.63 seconds. Ten seconds later it still
    // plays, and the camera has not moved at all.
    match.scenes().SkipScene();
    pass(.1f);
    EXPECT_FLOAT_EQ(player.playTime(), 1.63f);
    Vec3 eye = player.camera().node().position();
    for (int i = 0; i < 100; ++i) pass(.1f);
    EXPECT_EQ(player.state(), MEventScenePlayer::PLAYING);
    EXPECT_EQ(player.camera().node().position(), eye);
    EXPECT_GT(human(MN1).figure().rightHand()->FindBelow("cup")->position().y, human(MN1).figure().head()->position().y);
}

TEST_F(EventScenes, playByTypeThenInOrderEvenWhenOneIsMissingOrComesMeanwhile) {
    // Static, because the callbacks capture only their letter and may be called after this
    // function is left.
    static std::string order;
    auto request = [&](MatchEventScenes::EVENT_TYPE type, int id, char name) {
        match.scenes().RequestScenePlay({type, id, {}, unbound([name] { order += name; })});
    };
    request(MatchEventScenes::CARD, 2, 'a');
    request(MatchEventScenes::INJURY, 62, 'b');
    request(MatchEventScenes::CARD, 777, 'c');
    request(MatchEventScenes::CARD, 0, 'd');
    playTo(1);
    // Asked for while the injury plays, the goal still comes before both cards, which have waited
    // longer. The missing scene 777 reports its end as the others do; the request with number 0
    // never reports.
    request(MatchEventScenes::GOAL, 52, 'e');
    ASSERT_TRUE(playUntil([&] { return !match.IsRequestingScenePlay(); }));
    EXPECT_EQ(order, "beac");
}

TEST_F(EventScenes, pickEachPlayerOnceAndNobodyWhoIsOff) {
    // The away players stand in a row, each at the x of his index, so the nearest one can be read
    // off.
    for (int ridx = 0; ridx < 11; ++ridx) match.getWorkPlayer(kAway, ridx)->position = {float(ridx), 0, 0};
    match.GetPlayerData_Ridx(kAway, 2)->shutujou_flag = PL_SHUTUJOU_REDCARD;
    MatchEventActorAssign choice(match);
    EXPECT_EQ(choice.SelectMainPlayer({match.getWorkMatch().getCurrentPositionSide(kAway), 1})->team, kAway);
    // Nearest to 0 would be the keeper, then 1, who is the main player, then 2, who is sent off,
    // which leaves 3. At 5.5, players 5 and 6 are equally near and the lower index wins. Player 1
    // cannot be had a second time.
    EXPECT_EQ(choice.SelectAlly_NonGK(0, 0)->ridx, 3);
    EXPECT_EQ(choice.SelectAlly_NonGK(5.5f, 0)->ridx, 5);
    EXPECT_EQ(choice.SelectAlly(1), nullptr);
    EXPECT_EQ(choice.SelectEnemy_GK()->team, kHome);

    match.GetPlayerData_Ridx(kAway, 4)->shutujou_flag = PL_SHUTUJOU_REDCARD;
    // With 2 and 4 off, the next ones fill their very places, 6 for the first and 7 for the
    // second, and the others keep theirs.
    EXPECT_EQ(MatchEventScenes::SelectEndScenePlayer(match.GetTeamData(kAway)), (std::array{0, 1, 6, 3, 7, 5}));
}

TEST_F(EventScenes, dressASubstituteOnTheSameSkeleton) {
    MatchPlayer& model = *match.cast().player(kHome, 5);
    // The skeleton and the number of meshes are noted before the change: the new look has to be
    // put on the same bones, without adding or losing a renderer.
    Handle<Node> hips = model.bip();
    size_t meshes = model.node().GetComponentsInChildren<MeshRenderer>(true).size();
    match.GetPlayerData_Pidx(kHome, 12)->uni_num = 123;
    match.cast().SetPlayerModel(&model, kHome, 12, false);
    model.SetLODLevel(1);
    EXPECT_EQ(model.bip(), hips.get());
    EXPECT_EQ(model.node().GetComponentsInChildren<MeshRenderer>(true).size(), meshes);
    EXPECT_EQ(model.node().FindBelow("body_LOD1")->GetComponent<MeshRenderer>()->bones[0], hips);
    EXPECT_FALSE(model.node().FindBelow("number_00")->active());
    // Of the number 123, this plate bears the 2.
    EXPECT_EQ(model.node().FindBelow("number_01")->GetComponent<MeshRenderer>()->materials[0], model.look().kit->digit(2));
    EXPECT_EQ(shownOn(model.figure().leftHand()), "l_hand_LOD1 ");

    // The gloves appear at the level of detail set above, and the kit becomes that of player 0,
    // the keeper.
    match.cast().TransformPlayerModelToGKUniform(kHome, 5);
    EXPECT_EQ(shownOn(model.figure().leftHand()), "l_glhand_LOD1 ");
    EXPECT_EQ(model.look().kit, match.cast().player(kHome, 0)->look().kit);
}

TEST_F(EventScenes, dressAPhotoPlayerWithoutHisHeadAsAnybody) {
    PLAYER_DATA& data = *match.GetPlayerData_Pidx(kHome, 12);
    // This changes the match's own data, so it has to come before the model is dressed from it.
    data.data_type = GameDef::PLAYER_DATA_TYPE_EDIT;
    data.acce_model_id = 1;
    MatchPlayer& model = *match.cast().extra();
    match.cast().SetPlayerModel(&model, kHome, 12, false);
    EXPECT_NE(model.node().FindBelow("ch_fce_1100000300"), nullptr);
    EXPECT_NE(model.node().FindBelow("ch_hir_4200600"), nullptr);
    EXPECT_EQ(model.look().parts.acce, "");
}

TEST(GoalScenes, areTheScorersOwnByTheirRates) {
    struct Case {
        std::vector<PLAYER_DATA::GoalPerformance> own;
        float draw;
        int scene;
    };
    // The rates are parts of a hundred laid end to end. With 30 and 30, a draw of 30 already
    // belongs to the second and 75.2 to nobody, which gives 0. Rates of 80 and 80 exceed a hundred
    // and are scaled down to 50 each, so the second begins at 50.
    for (auto& [own, draw, scene] : {Case{{}, 0, 0}, {{{1, 30}, {2, 30}}, 75.2f, 0}, {{{1, 30}, {2, 30}}, 30, 2},
             {{{1, 80}, {2, 80}}, 49.9f, 1}, {{{1, 80}, {2, 80}}, 50, 2}})
        EXPECT_EQ(MatchEventScenes::DrawGoalPerformance({.sp_goal_performance = own}, draw), scene) << draw;
}

TEST(GoalScenes, goByTheStepOtherwise) {
    for (auto [step, isBehind, scene] : {std::tuple{13, true, 20008}, {15, false, 20003}, {15, true, 20001}, {-1, false, 52}})
        EXPECT_EQ(MatchEventScenes::GetDefaultGoalScene(step, isBehind), scene) << step;
}

TEST(MatchLodCtrl, goesByTheSizeOnTheScreen) {
    using enum MatchLodCtrl::LOD_LEVEL;
    // The setting is global, so the high level is read before the low one is switched on. The low
    // setting stays in force afterwards.
    auto levels = [](float distance) {
        MatchLodCtrl::SetLodForHighend();
        auto high = MatchLodCtrl::GetLevel({0, 0, distance}, 1.2f);
        MatchLodCtrl::SetLodForLowend();
        return std::pair{high, MatchLodCtrl::GetLevel({0, 0, distance}, 1.2f)};
    };
    EXPECT_EQ(levels(1), std::pair(LOD2, LOD3));
    // Until a camera is given, even one metre away counts as far. The new camera stands at the
    // origin, so the argument is the distance from it. In each case here, the low setting is one
    // level coarser.
    MatchLodCtrl::ChangeCamera(Node::Create("camera")->AddComponent<Camera>());
    EXPECT_EQ(levels(0), std::pair(LOD0, LOD1));
    EXPECT_EQ(levels(10), std::pair(LOD1, LOD2));
    EXPECT_EQ(levels(30), std::pair(LOD2, LOD3));
}

}  // namespace
