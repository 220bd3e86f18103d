/*
 * Drives the photo players through the running game, from the picture to the squad, the list, the
 * match and the sale, by pressing buttons and reading texts on the screen. Pictures reach the
 * camera as a path in a setting, so a test changes what the camera sees by writing another path.
 * The server is a sandbox: tests prepare its world when the home screen is opened, look into it
 * through visit, and can put a reply of their own in place of its answer. Heads and icons are
 * stored under the player's uid, apart from the world, so a player made directly in the world gets
 * his by storeFace.
 */
#include "sandbox/server/rules/Photo.h"

#include "chara3d/MdlSetting.h"
#include "chara3d/PhotoHead.h"
#include "engine/Files.h"
#include "engine/Settings.h"
#include "engine/T.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "framework/scene/Manager.h"
#include "match/actors/MatchPlayer.h"
#include "model/open/HumanResource.h"
#include "model/open/Match.h"
#include "model/open/Photo.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/match/director/Showcase.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"
#include "tools/samples/Sample.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace Palvo::Scenes;
using namespace Palvo::Base::PhotoVantu;
using Palvo::Unattended::runUntil;

namespace {

// The folder's name holds the version of the library.
std::string examplesOfDlib() {
    for (auto& entry : std::filesystem::directory_iterator("/usr/share/doc"))
        if (entry.path().filename().string().starts_with("libdlib19.")) return entry.path() / "examples/";
    // The paths below are built by plain concatenation, hence the slash at the end of the folder
    // above. Without a matching folder the text is empty and they become relative, such as
    // faces/2008_001322.jpg.
    return "";
}

// Has to stand above the paths made from it: constants of one source file are initialised in the
// order of their definition.
const std::string kExamples = examplesOfDlib();
// The tests rely on this: kFace can be shot and reviewed, kCrowd can be shot and sends other
// measures than kFace, and with kNobody a shot sends nothing.
const std::string kFace = kExamples + "faces/Tom_Cruise_avp_2014_4.jpg", kCrowd = kExamples + "faces/2008_001322.jpg",
                  kNobody = kExamples + "mmod_cars_test_image2.jpg";

void begin(const std::function<void(sandbox::World&)>& prepare = {}) {
    openHome(prepare);
    openBundles();
}

void drop(const std::string& path) { Settings::Set(engine::Webcam::kPictureSetting, path); }

// Looks for the translated text until it appears, so it also serves for messages that take a
// while, such as those about a picture that is still being read.
bool says(const char* key) {
    return runUntil([key] { return engine::Probe::find(T(key).view()); });
}
void tap(const char* key) { press(T(key).view()); }
// The result is the one from before settle: a screen that was reached and then replaced still
// counts as reached.
bool reaches(std::string_view screen) {
    bool has = runUntil([screen] { return current() == screen; });
    settle();
    return has;
}

// Expects the top screen of the photo players. The picture is set first, because without a picture
// or a camera the create button brings a warning instead of the camera. ASSERT_TRUE ends only this
// helper, so the tests look for the message they need afterwards.
void openCamera(const std::string& picture) {
    drop(picture);
    tap("rorizirodi_top_btn_create");
    tap("dialog_ok");
    ASSERT_TRUE(reaches("TakePhoto"));
}

void enterName(const char* button, const char* field, const char* name) {
    press(button);
    type(field, name);
    Input::key(Key::Enter);
    settle();
}

// Adds a finished player to the kept photo players but doesn't enter him in the squad;
// enterPhotoPlayer or the list's menu does that. The last argument of playerOfFace is the item
// used, 0 for none. The uid returned here is the one to pass to storeFace.
int64_t keepPlayer(sandbox::World& world, const char* name) {
    auto player = sandbox::playerOfFace(world, {.3f, .2f, .4f, .3f, .9f, .3f}, 0);
    player->name = player->s_name = name;
    player->body_id = 1000000;
    player->hair_id = 1001;
    player->uniq_id = world.newUid();
    sandbox::photosOf(world).players.add(player);
    return player->uniq_id;
}

// Makes a head without a camera. The picture and the marks come from the same pattern, so they fit
// each other.
void storeFace(int64_t id) {
    Marks marks;
    for (auto& mark : Pattern::load()->marks) marks.push_back(mark.place);
    auto head = New<Head>();
    head->SetDetection(Pattern::reference(), marks);
    ASSERT_TRUE(head->Save(id) && Icon::Save(id, *Pattern::reference()));
}

}  // namespace

TEST(PhotoPlayers, aPhotoBecomesAPlayerOfTheSquad) {
    begin();
    startDrawing();
    open(New<RorizIrodiTop::Builder>());
    picture("photo-0-top");

    openCamera(kFace);
    ASSERT_TRUE(says("take_photo_message"));
    picture("photo-1-camera");
    press("mBtnShot");
    ASSERT_TRUE(reaches("RorizIrodiReview"));
    picture("photo-2-review");
    press("mBtnPositive");
    ASSERT_TRUE(reaches("RorizIrodiAppearanceMenu"));

    tap("appearance_skin_detail");
    press("mPlus");
    picture("photo-3-skin");
    press("mNextBtn");
    // Changes the sex and back again, so the hair checked at the end, 1001, is the one he has
    // after the return.
    tap("appearance_sex_female");
    picture("photo-4-hair");
    tap("appearance_sex_male");
    tap("appearance_menu_name_4");
    press("mIcon", 2);
    picture("photo-5-accessory");
    tap("appearance_menu_name_6");
    press("mNextBtn");

    EXPECT_TRUE(says("rorizirodi_dialog_warn_space_name"));
    tap("dialog_ok");
    enterName("mBtnChangeName", "mInputFieldName", "Max Muster");
    enterName("mBtnChangeShortName", "mInputFieldShortName", "Max");

    press("mBtnChangeNationalityName");
    press("mIcon", 3);
    picture("photo-6-region");
    press("mNextBtn");
    press("mNextBtn");
    picture("photo-7-profile");
    press("mNextBtn");
    picture("photo-8-confirmation");

    press("mNextBtn");
    tap("dialog_ok");
    // The button can exist before it takes a press, so both are awaited.
    ASSERT_TRUE(runUntil([] { return exists("mSkipBtn") && usable("mSkipBtn"); }));
    press("mSkipBtn");
    ASSERT_TRUE(reaches("AthleteDevelopmentTop2pt2"));
    picture("photo-9-hub");

    // A disk that takes nothing loses no face: it can be tried again.
    std::string store = files::dataFolder() + "/RorizIrodi";
    // A plain file now stands where the folder for the heads belongs, so saving has to fail.
    files::write(store, "in the way");
    press("mOkBtn");
    press("mBtnSave");
    press("mNoSaveBtn");
    press("back");  // he thinks again
    press("mSaveBtn");
    ASSERT_TRUE(says("rorizirodi_dialog_error_save"));
    files::remove(store);
    tap("dialog_ok");
    tap("dialog_ok");
    ASSERT_TRUE(reaches("RorizIrodiTop"));
    EXPECT_EQ(shown("mPhotoEn"), std::string(T("rorizirodi_top_en", 4, 5)));

    tap("rorizirodi_top_btn_player_ctrl");
    press("Max");
    tap("player_list_context_entry_btn");
    tap("dialog_ok");
    picture("photo-a-list");
    Ref<Palvo::HttpRequest::SSvPlayerDetail> player;
    // He has just been entered, so he is the last of the career's players. The clone lets the
    // checks below run outside the visit on a record of the test's own.
    server().visit([&](sandbox::World& world) { player = clone(world.career().players.last()); });
    // The values go back to presses above: region icon 3 gave country 51, accessory icon 2 gave
    // 3002, and one press of mPlus gave a skin of 1.
    EXPECT_EQ(std::tuple(player->country, player->acce_id, player->skin_bri, player->hair_id), std::tuple(51, 3002, 1.f, 1001));
    EXPECT_TRUE(Palvo::Base::Sim3D::MdlSettingPlayer(player, Ref<Palvo::UniformSetting>())->RorizIrodiHead);
}

TEST(PhotoPlayers, theCameraSaysWhatIsWrongAndGoesOn) {
    begin();
    open(New<RorizIrodiTop::Builder>());
    std::string damaged = files::cacheFolder() + "/damaged.jpg";
    // Begins like a JPEG and breaks off, so the file exists but can't be read as a picture.
    files::write(damaged, "\xFF\xD8 and no more");

    if (engine::Webcam::sources().empty()) {
        tap("rorizirodi_top_btn_create");
        ASSERT_TRUE(says("rorizirodi_dialog_warn_no_camera"));
        drop(damaged);
        EXPECT_TRUE(says("rorizirodi_dialog_text_ask_create")) << "the message closes by itself";
        // Closes the question, because openCamera presses the create button itself.
        press("back");
    }

    openCamera(damaged);
    EXPECT_TRUE(says("take_photo_error_picture"));
    EXPECT_FALSE(usable("mBtnShot"));
    // The path in the setting stays the same, so the camera has to notice that the content has
    // changed.
    files::write(damaged, *files::read(kFace));
    EXPECT_TRUE(says("take_photo_message")) << "the same file, mended";

    drop(kNobody);
    press("mBtnShot");
    EXPECT_TRUE(usable("mBtnShot"));
    EXPECT_EQ(lastSent().find("CreateBegin"), std::string::npos);

    drop(kCrowd);
    // Set before the shot, because the shot sends the request. It serves for this one request; the
    // later shot of kFace reaches the review.
    answer("RorizirodiPlayerCreateBegin", R"({"res_code": 740001, "res_str": "no"})");
    press("mBtnShot");
    ASSERT_TRUE(reaches("Dialog"));
    // Kept now, as later requests take its place. The comparison at the end shows that another
    // face sends other measures.
    std::string measures = lastSent();
    press("back");
    EXPECT_TRUE(reaches("HomeTop"));

    open(New<RorizIrodiTop::Builder>());
    openCamera(kFace);
    ASSERT_TRUE(says("take_photo_message"));
    press("mBtnShot");
    ASSERT_TRUE(reaches("RorizIrodiReview"));
    EXPECT_NE(lastSent(), measures);
}

TEST(PhotoPlayers, aPictureThatGoesWhileItIsReadIsNotShown) {
    begin();
    open(New<RorizIrodiTop::Builder>());
    openCamera(kFace);
    ASSERT_TRUE(says("take_photo_message"));

    drop(kCrowd);
    pass(.02f);  // begins to read it, and doesn't wait
    // Takes the picture away while kCrowd is still being read, so the result of that reading comes
    // too late.
    drop("");
    pass(.02f);
    if (!engine::Webcam::sources().empty()) GTEST_SKIP() << "a camera takes its place";
    EXPECT_TRUE(says("take_photo_error_camera"));
    // Leaves time for the late result: the error has to stand both before and after it.
    settle();
    EXPECT_TRUE(says("take_photo_error_camera"));
    EXPECT_FALSE(usable("mBtnShot"));
}

TEST(PhotoPlayers, aPhotoThatLiesOnItsSideIsTurned) {
    begin();
    auto photo = engine::Texture::fromFile(*files::read(kFace));
    auto upright = engine::Graphics::pixels(*photo);
    // Copied for its size only. The loop writes each pixel anew, as a turn gives each one exactly
    // one new place.
    auto lying = upright;
    size_t width = size_t(photo->width());
    size_t height = size_t(photo->height());
    // Turns the picture by 90 degrees counterclockwise. The pixel in column x and row y goes to
    // row width - 1 - x and column y of a picture that is height pixels wide. With 3 by 2 pixels,
    // number 2 (x 2, y 0) lands at 0 * 2 + 0 = 0, the upper left corner, and number 0 at 2 * 2 + 0
    // = 4, the lower left one. A pixel has 4 bytes.
    for (size_t at = 0; at < width * height; ++at)
        std::copy_n(&upright[at * 4], 4, &lying[((width - 1 - at % width) * height + at / width) * 4]);
    std::string path = files::cacheFolder() + "/lying.png";
    files::write(path, engine::Graphics::png(*engine::Texture::fromPixels(int(height), int(width), lying.data())));
    open(New<RorizIrodiTop::Builder>());
    openCamera(path);
    EXPECT_TRUE(says("take_photo_message"));
}

TEST(PhotoPlayers, playInTheMatchWithTheirOwnHead) {
    server();
    ASSERT_TRUE(enterGame());
    int64_t id = 0;
    openHome([&](sandbox::World& world) {
        // The assignment within the call keeps the uid for the test and passes it on at once.
        // storeFace needs it, so it can only follow after openHome.
        sandbox::enterPhotoPlayer(world, id = keepPlayer(world, "Ann"), 0);
        auto deck = sandbox::deckOf(world.career(), 0);
        auto members = deck->player_uid_list.copy();
        // The last starter gives way to Ann, and the same index finds her in the match below.
        members[sandbox::kStarters - 1] = id;
        sandbox::setMembers(*deck, members);
    });

    storeFace(id);
    auto match = New<MatchTop::Builder>();
    match->mGameEvent = GameEvent::League;
    open(match);
    ASSERT_TRUE(reaches("MatchTop"));

    press("mStartMatchBtnPi");
    tap("league_top_no_skip_match_view");
    ASSERT_TRUE(reaches("FootballMatch"));
    EXPECT_TRUE(runUntil([] {
        for (auto side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY}) {
            // The director and its players may not be there yet, hence the two checks for null.
            // The test doesn't settle which side the club plays on, so it searches both.
            auto* player = director() ? director()->GetMatchPlayer(side, sandbox::kStarters - 1) : nullptr;
            if (player && player->look().parts.head) return true;
        }
        return false;
    }));
}

TEST(PhotoPlayers, areEnteredRestyledWithdrawnAndSold) {
    int64_t id = 0;
    begin([&](sandbox::World& world) {
        id = keepPlayer(world, "Ann");
        // A tone other than 0 shows later that the editor starts from the stored value and keeps
        // it.
        sandbox::photosOf(world).players.last()->skin_bri = 3;
        world->cp = 150;
    });

    // The icon has to exist first, or its absence after the sale would prove nothing.
    storeFace(id);
    startDrawing();
    open(Palvo::Samples::builderFor("RorizIrodiPlayerList"));
    press("mBtnLock", 1);
    tap("dialog_ok");
    tap("dialog_ok");

    press("Ann");
    tap("player_list_context_entry_btn");
    tap("dialog_ok");
    EXPECT_EQ(shown("mEntryCount"), "1/2");

    press("mCard");
    tap("player_list_context_appearance_btn");
    ASSERT_TRUE(reaches("RorizIrodiAppearanceMenu"));

    tap("appearance_skin_detail");
    EXPECT_EQ(shown("mNumber"), "+3");
    tap("appearance_menu_name_2");
    EXPECT_FALSE(usable("mSides")) << "he remains a man";
    tap("appearance_menu_name_4");
    press("mIcon", 1);
    press("mNextBtn");
    press("mNextBtn");
    tap("dialog_ok");
    ASSERT_TRUE(reaches("RorizIrodiPlayerList"));

    server().visit([&](sandbox::World& world) {
        EXPECT_EQ(world.player(id)->acce_id, 3001);
        EXPECT_EQ(world.player(id)->skin_bri, 3) << "nobody has touched it";
    });

    press("mCard");
    tap("player_list_context_withdraw_btn");
    tap("dialog_ok");
    press("Ann");
    tap("player_list_context_sell_btn");
    // The number of dialogs that follow isn't fixed, so the loop confirms them until none is left.
    press("mOkBtn");
    while (current() == "Dialog") tap("dialog_ok");
    EXPECT_EQ(shown("mListCount"), "0/20");
    EXPECT_FALSE(Icon::Load(id));
}

TEST(PhotoPlayers, aPostedPressPhotoBringsAPointAndLeavesNoFile) {
    begin();
    startDrawing();
    Phone phone;
    open(Palvo::Samples::builderFor("PressTakePhoto"));
    press("mBtnShot");
    // The login callback is filled only when the screen asks for it; calling it earlier would call
    // an empty function.
    ASSERT_TRUE(runUntil([&] { return bool(phone.login); }));
    phone.login({.id = "me"});
    // Read before the post is reported, since the file is gone after that.
    auto photo = engine::Texture::fromFile(files::read(phone.picture).value_or(""));
    ASSERT_TRUE(photo);
    // Compares shapes, not sizes: the picture may have another resolution than the stage, and
    // whole pixels need a little tolerance.
    Rect stage = Node::FindActive("mViewport")->rect();
    EXPECT_NEAR(float(photo->width()) / float(photo->height()), stage.width / stage.height, .01f) << "shows all of the stage";
    phone.posted({.isSent = true});
    EXPECT_TRUE(runUntil([] { return engine::Probe::find(T("take_photo_press_add_pt", 4, 5).view()); }));
    EXPECT_FALSE(files::exists(phone.picture));
}

TEST(PhotoPlayers, anItemIsChosenForTheNextPhoto) {
    constexpr int kKeeper = 20010014;
    begin([](sandbox::World& world) {
        world.amount(PALVO::Server::Define::GameDef::PRIZE_TYPE_ITEM, kKeeper) = 1;
        // The same face as in keepPlayer, but the item makes him a player with pd_id 1, a
        // goalkeeper.
        EXPECT_EQ(sandbox::playerOfFace(world, {.3f, .2f, .4f, .3f, .9f, .3f}, kKeeper)->pd_id, 1);
    });
    open(New<RorizIrodiTop::Builder>());
    std::string none = shown("mSelectedItemName");
    press("mBtnItem");
    press("mIcon", 0);
    picture("photo-b-item");
    press("mBtnDecision");
    EXPECT_NE(shown("mSelectedItemName"), none);
    press("back");
    EXPECT_TRUE(reaches("HumanResourceTop"));
}

TEST(PhotoPlayers, theDevelopersBenchSavesAHead) {
    begin();
    startDrawing();
    drop(kFace);
    RORUR::Scene::Manager::ChangeScene("_EditTest");
    ASSERT_TRUE(reaches("_Capture"));
    ASSERT_TRUE(runUntil([] { return !shown("Text").empty(); }));

    press("btnShot");
    ASSERT_TRUE(reaches("_Edit"));
    picture("photo-c-edit");
    press("mPlus");
    press("btnDecide");
    type("inputID", "7");
    press("btnSave");
    picture("photo-d-show");
    EXPECT_EQ(files::list(files::dataFolder() + "/RorizIrodi").size(), 1);

    press("btnToEdit");
    ASSERT_TRUE(reaches("_Edit"));
    EXPECT_EQ(shown("mNumber"), "+1");  // the sliders stand where the head's tone is
    press("btnReturnToTitle");
    EXPECT_TRUE(reaches("HomeTop"));
}
