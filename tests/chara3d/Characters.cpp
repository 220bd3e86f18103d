/*
 * Loads figures from asset bundles, lets time pass, and checks what they wear, how they move and
 * how they are drawn. Tests that need models call openBundles() first and then settle() or pass()
 * before they look, because parts arrive later and report through callbacks. What they look at are
 * nodes, materials and motions by name, or the pixels of a stage's texture. Manager is static
 * state: two tests point it at an address that doesn't answer once their figure stands, to make
 * the next load fail.
 */
#include "chara3d/FacialMotion.h"
#include "chara3d/KitMaterials.h"
#include "chara3d/Rotation.h"
#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"
#include "chara3d/UniformsChanger.h"

#include "api/ColorDef.h"
#include "api/Kit.h"
#include "api/Player.h"
#include "engine/Log.h"
#include "engine/space/Model.h"
#include "engine/ui.h"
#include "framework/ab/Manager.h"
#include "model/UniformSetting.h"
#include "tests/Hand.h"
#include "tests/Server.h"
#include "ui/AbName.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Base::Sim3D;
using RORUR::Ab::Manager;

namespace {

struct View : Component {
    ELEMENT(Sim3DScene, m3dModelViewport, tall(900), span(1));
};

// The tests rely on these fixed values: 1000001 is the body that is also loaded by its file name,
// and hair 3 is what a later Change asks for in vain. A positionDetail of 1 gives a keeper with
// gloves, 11 a player with bare hands.
Ref<HttpRequest::SSvPlayerDetail> card(int positionDetail, int number) {
    auto made = New<HttpRequest::SSvPlayerDetail>();
    made->pd_id = positionDetail;
    made->number = number;
    made->body_id = 1000001;
    made->face_id = 201;
    made->hair_id = 3;
    made->hair_color = 10;
    made->skin_color = 2;
    return made;
}

// Null both for a missing node and for a node without a MeshRenderer. The figure must have its
// body already.
MeshRenderer* part(const Figure& figure, std::string_view name) {
    Node* node = figure.Body()->FindBelow(name);
    return node ? node->GetComponent<MeshRenderer>() : nullptr;
}

// A part that is missing counts as not shown, and so does one whose parent is switched off.
bool shows(const Figure& figure, std::string_view name) {
    return part(figure, name) && part(figure, name)->node().activeInHierarchy();
}

// The share of a texture's pixels that show somebody.
double solid(engine::Texture& texture) {
    // Pixels are four bytes each, so starting at 3 reads the alpha alone. Faint edges up to 200
    // don't count. On 200 by 200 pixels, 8000 solid ones give .2; a texture without pixels gives 0
    // instead of a division by zero.
    auto pixels = engine::Graphics::pixels(texture);
    size_t count = 0;
    for (size_t i = 3; i < pixels.size(); i += 4) count += pixels[i] > 200;
    return pixels.empty() ? 0 : double(count) / double(pixels.size() / 4);
}

// An empty name stands for no player or no motion, so a comparison fails with a readable message
// instead of reading through null.
String playing(const MotionPlayer* player) { return player && player->motion() ? player->motion()->name : String(""); }

}  // namespace

TEST(Characters, wearWhatTheirCardSays) {
    openBundles();
    auto kit = UniformSetting::Home();
    kit->Sht.Colors = {23, 1, 1, 0};
    int loaded = 0;
    auto* keeper = Sim3DChara::Create(MdlSettingPlayer(card(1, 23), kit), unbound([&loaded] { ++loaded; }));
    auto* striker = Sim3DChara::Create(MdlSettingPlayer(card(11, 7), kit), unbound([&loaded] { ++loaded; }));
    settle();

    EXPECT_EQ(loaded, 2);
    EXPECT_FALSE(keeper->IsLoadError());
    EXPECT_TRUE(shows(*keeper, "r_glhand_LOD0") && !shows(*keeper, "r_hand_LOD0"));
    EXPECT_TRUE(shows(*striker, "r_hand_LOD0") && !shows(*striker, "r_glhand_LOD0"));
    // Number 23 has two digits and shows number_01, whose materials are the digits 2 and 3; number
    // 7 has one and shows number_00.
    EXPECT_TRUE(shows(*keeper, "number_01") && !shows(*keeper, "number_00"));
    EXPECT_TRUE(shows(*striker, "number_00") && !shows(*striker, "number_01"));

    EXPECT_EQ(part(*keeper, "number_01")->materials[0]->name, "mat_ch_num_02_hm_alp.mat");
    EXPECT_EQ(part(*keeper, "number_01")->materials[1]->name, "mat_ch_num_03_hm_alp.mat");
    EXPECT_EQ(part(*striker, "body_LOD0")->materials[1]->GetColor("_BaseColor"), ColorDef::GetUniformColor(23));
    EXPECT_EQ(part(*striker, "hair_LOD0")->materials[0]->GetColor("_BaseColor"), ColorDef::GetHairColor(10));
    // There is no renderer of this name at all. shows() couldn't tell that from one that is
    // switched off.
    EXPECT_FALSE(part(*striker, "body_LOD1"));
}

TEST(Characters, thatStandAlreadyPutOnTheKitThatWasChosenLast) {
    openBundles();
    const char* body = "ch_bdy_1000001.prefab";
    Manager::Load(Manager::GetData(body));
    settle();
    // The changer is put on a finished model without Sim3DChara, so the number and the skin colour
    // have to be set by hand before SetUniform. LoadAsset can be used at once because the bundle
    // was loaded and settled above.
    auto* changer = Manager::LoadAsset<engine::Model>(body)->Instantiate()->AddComponent<UniformsChanger>();

    auto team = New<HttpRequest::SSvTeamEditInfo>();
    team->uni_color1 = 23;
    changer->m_uni_num = 123;
    changer->m_skin_color = 4;
    // None of these calls waits for the one before. Whatever they load, the last call has to win,
    // and the null team in between must leave nothing behind.
    changer->SetUniform(team, 1);
    changer->SetUniform(nullptr, 0);
    changer->SetUniform(team, 1);
    settle();

    EXPECT_EQ(part(*changer, "body_LOD3")->materials[1]->GetColor("_BaseColor"), ColorDef::GetUniformColor(23));
    EXPECT_EQ(part(*changer, "body_LOD3")->materials[4]->name, "mat_ch_cmn_skin_04_dif.mat");
    EXPECT_EQ(part(*changer, "body_LOD3")->materials[5]->name, "mat_ch_cmn_face_04_dif.mat");
    // Of 123 only the last two digits are worn: the first digit shown is 2, on the plate for two
    // digits.
    EXPECT_EQ(part(*changer, "number_01")->materials[0]->name, "mat_ch_num_02_hm_alp.mat");
    EXPECT_TRUE(shows(*changer, "number_01") && !shows(*changer, "number_00"));

    // A negative number is worn as a single 0.
    changer->m_uni_num = -1;
    changer->SetUniform(team, 1);
    settle();
    EXPECT_EQ(part(*changer, "number_00")->materials[0]->name, "mat_ch_num_00_hm_alp.mat");
    EXPECT_TRUE(shows(*changer, "number_00") && !shows(*changer, "number_01"));
}

TEST(Characters, goOnWithWhatTheyDoWhenTheyChange) {
    openBundles();
    auto* chara = Sim3DChara::Create(MdlSettingPlayer(card(11, 7), UniformSetting::Home()));
    // Asked for before the model is there, so the wish has to be kept and carried out once loading
    // is done.
    chara->SetMotionWithTalk(Motion::Surprise);
    settle();
    EXPECT_EQ(playing(chara->faceMotion()), "anm_ch_cmn_surprise_loop");
    chara->SetMotion(Motion::Surprise, 0);
    EXPECT_EQ(playing(chara->bodyMotion()), "info_salesman_osusume_01_sl");
    // The body's motion has two parts: the first plays once, and by now the second has followed by
    // itself.
    settle(90);
    EXPECT_EQ(playing(chara->bodyMotion()), "info_salesman_osusume_02_sl");
    // Talking changes the face alone: it takes the loop of the current motion and goes back to the
    // idle one when the talk stops.
    chara->StartTalk(0);
    EXPECT_EQ(playing(chara->faceMotion()), "anm_ch_cmn_surprise_loop");
    chara->StopTalk(0);
    EXPECT_EQ(playing(chara->faceMotion()), "anm_ch_cmn_idol_loop");

    int changed = 0;
    auto count = unbound([&changed] { ++changed; });
    // Kept to be compared after the changes. Another player would mean that the motion had started
    // again.
    auto* moves = chara->bodyMotion();
    chara->SetAlpha(.5f);
    // The card's hair is 3 already, so nothing is loaded and the callback comes before Change
    // returns; there is no settle() in between.
    chara->Change(&MdlSetting::HairID, 3, count);  // he has it already
    EXPECT_EQ(changed, 1);

    // The second change starts while the first may still be loading. Both have to arrive and call
    // back, which makes 1 + 2 = 3.
    chara->Change(&MdlSetting::HairID, 5, count);
    chara->Change(&MdlSetting::AcceID, 1, count);
    settle();
    EXPECT_EQ(changed, 3);

    EXPECT_TRUE(shows(*chara, "ch_hir_0000005") || chara->Body()->FindBelow("ch_hir_0000005"));
    EXPECT_TRUE(chara->Body()->FindBelow("glasses"));
    EXPECT_EQ(chara->GetMotion(), Motion::Surprise);
    EXPECT_EQ(chara->bodyMotion(), moves);  // not from its beginning
    // The alpha of .5 was set before these parts came, so new parts must take it over. The hair
    // gets it as it is, the glasses a quarter of it: .5 * .25 = .125.
    EXPECT_EQ(part(*chara, "hair_LOD0")->materials[0]->GetFloat("_Transparency"), .5f);
    EXPECT_EQ(part(*chara, "glasses")->materials[0]->GetFloat("_Transparency"), .125f);

    Manager::UnloadAll();  // his screen is being left
    // The face's motion must still be at hand after its bundles were unloaded, so the figure can't
    // fetch it from Manager only now.
    chara->StartTalk(0);
    EXPECT_EQ(playing(chara->faceMotion()), "anm_ch_cmn_surprise_loop");
}

TEST(Characters, keepWhatTheyHaveWhenANewPartCannotBeHad) {
    openBundles();
    auto* chara = Sim3DChara::Create(MdlSettingPlayer(card(11, 7), UniformSetting::Home()));
    settle();
    int body = chara->MdlSettings()->BodyID;
    int changed = 0, failed = 0;
    // Comes after settle(), since the first body must still load from the bundles of the test.
    Manager::Initialize("https://127.0.0.1:1/", "", RORUR::Ab::Define::Language::en);
    chara->Change(&MdlSetting::BodyID, 1000003, unbound([&] { ++changed; }), unbound([&] { ++failed; }));
    // How long a failing connection takes isn't fixed, so this waits for whichever callback comes
    // first, for 100 rounds at most.
    for (int i = 0; i < 100 && changed + failed == 0; ++i) settle();
    EXPECT_EQ(std::pair(changed, failed), std::pair(0, 1));
    // The setting has to name the old body again, or it would no longer agree with the model that
    // is still shown.
    EXPECT_EQ(chara->MdlSettings()->BodyID, body);
    EXPECT_TRUE(chara->Body());
}

TEST(Characters, areCalledBackWithoutTheirModelsToo) {
    openBundles();
    auto setting = MdlSettingPlayer(card(11, 7), UniformSetting::Home());
    auto* chara = Sim3DChara::Create(MdlSettingDramaChara(1, nullptr));  // a role that nobody has
    settle();
    // Finished doesn't mean that there is a model, so whoever uses Body() has to check it
    // separately.
    EXPECT_TRUE(chara->IsLoadFinished() && !chara->Body());
    Manager::Initialize("https://127.0.0.1:1/", "", RORUR::Ab::Define::Language::en);
    int called = 0;
    // This callback comes after a failure too, and once only. IsLoadError() is what tells the two
    // outcomes apart.
    chara->AbLoad(setting, unbound([&called] { ++called; }));
    for (int i = 0; i < 40 && !called; ++i) pass(1);
    EXPECT_EQ(called, 1);
    EXPECT_TRUE(chara->IsLoadError());
    // Nothing is expected of this but that it returns, although there is no body to move.
    chara->SetMotion(Motion::Anger);
}

// They show one of their main motions and then its end, and another main motion the next time.
TEST(Characters, playersShowOneThingAfterTheOther) {
    openBundles();
    // Kept here and given to the setting as well, so that the test can ask the same object that
    // leads the figure.
    auto show = New<MotionBundlePlayerDetail>(AbName::Motion::Show(5, 4));
    auto setting = MdlSettingPlayer(card(11, 7), UniformSetting::Home());
    setting->Motions = show;
    auto* chara = Sim3DChara::Create(setting);
    settle();
    EXPECT_EQ(playing(chara->bodyMotion()), "show_start");
    EXPECT_FALSE(show->CanNext(chara->bodyMotion()->motion()));

    // There are two main motions and after the second comes the first again. The ball belongs to
    // the first only; in the other one it may be hidden or missing.
    for (const char* expected : {"show_main_1", "show_main_2", "show_main_1"}) {
        chara->NextMotion(0);
        EXPECT_EQ(playing(chara->bodyMotion()), expected);
        Node* ball = chara->node().FindBelow("ch_cmn_ball_00");
        EXPECT_EQ(ball && ball->activeInHierarchy(), String(expected) == "show_main_1");
    }
    EXPECT_FALSE(show->HasEndMotion());
}

// A juggled ball turns upwards where it meets a foot.
TEST(Characters, playersJuggleWithTheirFeet) {
    openBundles();
    auto setting = MdlSettingPlayer(card(11, 7), UniformSetting::Home());
    setting->Motions = New<MotionBundlePlayerDetail>(AbName::Motion::Show(5, 4));
    auto* chara = Sim3DChara::Create(setting);
    settle();
    chara->NextMotion(0);
    Node* ball = chara->node().FindBelow("ball_model");
    ASSERT_TRUE(ball);

    // Starting at infinity makes the first frame count. After that only a frame with a lower ball
    // than all before replaces toFoot, so in the end it belongs to the lowest point of the 90
    // frames, which are 1.5 seconds.
    float lowest = INFINITY;
    float toFoot = INFINITY;  // from where the ball is lowest, in metres
    for (int frame = 0; frame < 90; ++frame) {
        pass(1 / 60.f);
        Vec3 place = ball->position();
        if (place.y >= lowest) continue;
        lowest = place.y;
        float left = (place - chara->node().FindBelow("L_Foot")->position()).length();
        float right = (place - chara->node().FindBelow("R_Foot")->position()).length();
        // Either foot may be the one that meets the ball.
        toFoot = std::min(left, right);
    }
    EXPECT_LT(toFoot, .3f);
}

TEST(Characters, everyMotionAndFaceIsThere) {
    openBundles();
    using Type = MotionBundleType;
    Array<String> names = {MATCH_FACIAL_MOTION_PACKAGE};
    // Vendor is the upper end of this loop, so a type added behind it would not be loaded or
    // tested here. The names are gathered first and loaded together, because GetMotion below
    // expects its bundles to be there.
    for (int type = 0; type <= int(Type::Vendor); ++type) names.addAll(New<MotionBundle>(Type(type))->BundleNames());
    Manager::Load(Manager::GetData(names));
    settle();

    for (int motion = 0; motion <= int(Motion::Bow); ++motion)
        for (Type type : {Type::Secretary, Type::Secretary2nd, Type::Doll, Type::RookieReporter, Type::Vendor}) {
            auto bundle = New<MotionBundle>(type);
            EXPECT_TRUE(bundle->GetMotion(Motion(motion)).body.first) << motion << " of " << int(type);
            // The doll is the exception: it moves its body but has no motion for its face.
            EXPECT_EQ(bool(bundle->GetFaceMotion(Motion(motion), true).first), type != Type::Doll);
        }

    for (int position = 1; position <= 4; ++position)
        EXPECT_TRUE(MotionBundleAthleteDev(position)->GetMotion(Motion::Bow).body.first);
    for (int face = 0; face < int(FACIAL_MOTION::NUM); ++face) EXPECT_TRUE(FacialMotion(FACIAL_MOTION(face))) << face;
    // NUM is the number of faces and NONE is no face, so neither may yield a motion.
    EXPECT_FALSE(FacialMotion(FACIAL_MOTION::NONE) || FacialMotion(FACIAL_MOTION::NUM));
}

TEST(Characters, turnToTheNextSide) {
    auto* rotation = Node::Create("chara")->AddComponent<Sim3DChara_Rotation>();
    auto yaw = [&] { return rotation->node().localEulerAngles().y; };
    // Time goes on in steps of a sixtieth of a second, as in a running screen, and the angle is
    // read after the last one.
    auto turned = [&](float seconds) {
        for (float t = 0; t < seconds; t += 1 / 60.f) pass(1 / 60.f);
        return yaw();
    };

    // Reverse goes to the next multiple of 180 that lies above: 90 goes to 180, and 180 itself
    // doesn't stay but goes on to 360.
    const struct {
        float from, to;
    } cases[] = {{0, 180}, {90, 180}, {180, 360}, {270, 360}};
    for (auto& c : cases) {
        rotation->Rotate(c.from, true);
        rotation->Reverse();
        // Compares angles around the circle. If the yaw is given as 0 where 360 is meant, 0 - 360
        // + 540 = 180, and 359.95 gives 179.95, so both pass. A plain difference would take 0 and
        // 360 for far apart.
        EXPECT_NEAR(std::fmod(turned(.5f) - c.to + 540, 360), 180, .1f) << c.from;
    }

    rotation->turnsByItself = true;
    rotation->Rotate(30, true);
    // It still stands at 30 after 4.9 seconds and is near 60 at 6 seconds, so the rest ends in
    // between. The wide tolerance allows for a turn that is not quite over.
    EXPECT_NEAR(turned(4.9f), 30, .1f);
    EXPECT_NEAR(turned(1.1f), 60, 3);  // after a rest
}

// Whoever is seen from afar may get a simpler head; nobody is to lose his.
TEST(Characters, haveAHeadFromAfarToo) {
    openBundles();
    auto kit = UniformSetting::Home();
    Array<Ref<MdlSetting>> all = {MdlSettingSecretary(), MdlSettingPlayer(card(1, 1), kit)};
    // Roles without a body of their own have a negative BodyID and are left out.
    for (int role = 1002; role <= 1050; ++role)
        if (auto guest = MdlSettingDramaChara(role, kit); guest->BodyID >= 0) all.add(guest);

    // The face and the hair are separate parts, and either could be missing at this level.
    auto hasHead = [](const Figure& figure) { return shows(figure, "face_LOD1") && shows(figure, "hair_LOD1"); };
    for (auto& who : all) {
        // Has to be set before Create, which loads the parts according to the setting.
        who->HeadLevel = 1;
        auto* chara = Sim3DChara::Create(who);
        settle();
        EXPECT_TRUE(hasHead(*chara)) << who->BodyMdlName().view();
        // Who has no hair part keeps to the first check. For the others, the new hair must come in
        // the simpler level as well.
        if (who->HairID < 0) continue;
        chara->Change(&MdlSetting::HairID, 5, {}, {});
        settle();
        EXPECT_TRUE(hasHead(*chara)) << "with other hair";
    }
}

// A stage's texture is only as large as who stands there, whatever he does. If it were too small, his colours would reach its edge,
// or lie outside of where the camera says that it sees him.
TEST(Characters, areNeverCutOffByTheirTexture) {
    openBundles();
    auto* view = CreateFromTemplate<View>("view", Look::Page);
    Sim3DScene& stage = *view->m3dModelViewport;
    settle();
    startDrawing();
    Camera& camera = *stage.m_RenderCamera();
    camera.fieldOfView = 60;  // room to all sides

    // Looks at each pixel that isn't fully clear, however faint, unlike solid(). It must neither
    // lie on the outermost row or column nor outside of the area that the camera reports.
    auto isWhole = [&] {
        auto& texture = *stage.texture();
        auto pixels = engine::Graphics::pixels(texture);
        Rect all = camera.viewport;
        Rect seen = camera.SeenArea();
        for (int y = 0; y < texture.height(); ++y)
            for (int x = 0; x < texture.width(); ++x) {
                if (pixels[size_t(y * texture.width() + x) * 4 + 3] == 0) continue;
                // The middle of the pixel, from 0 to 1, with y turned over: in a texture 100 high,
                // row 0 becomes .995. SeenArea() is relative to the viewport, so the viewport's
                // corner is taken off and its size divided out below: .5 in a viewport from .25
                // with a width of .5 stays .5.
                Vec2 at = {(float(x) + .5f) / float(texture.width()), 1 - (float(y) + .5f) / float(texture.height())};
                bool isAtEdge = x == 0 || y == 0 || x == texture.width() - 1 || y == texture.height() - 1;
                if (isAtEdge || !seen.contains({(at.x - all.x) / all.width, (at.y - all.y) / all.height})) return false;
            }
        return true;
    };

    for (auto& who : {MdlSettingSecretary(), MdlSettingPlayer(card(11, 7), UniformSetting::Home())}) {
        stage.Clear();
        auto* chara = Sim3DChara::Create(who);
        stage.Attach(*chara);
        settle();
        for (int motion = 0; motion <= int(Motion::Torphy); ++motion) {
            chara->SetMotion(Motion(motion), 0);
            pass(.6f);
            // Draws the pose reached after .6 seconds, so that the texture doesn't show an earlier
            // one.
            camera.Render();
            // Needed before isWhole(), which would also be content with an empty texture.
            EXPECT_GT(solid(*stage.texture()), .05);
            EXPECT_TRUE(isWhole()) << "motion " << motion << " of " << who->BodyMdlName().view();
            // A texture as high as the whole stage would pass the checks above without being
            // fitted to the figure.
            EXPECT_LT(stage.texture()->height(), stage.node().rect().height);
        }
    }
}

// What lies on the stage of a screen is drawn in its place, and others don't see it.
TEST(Characters, standOnTheirOwnStage) {
    openBundles();
    auto* view = CreateFromTemplate<View>("view", Look::Page);
    auto* chara = Sim3DChara::Create(MdlSettingSecretary());
    view->m3dModelViewport->Attach(*chara);
    settle();
    startDrawing();
    picture("character");

    EXPECT_GT(solid(*view->m3dModelViewport->texture()), .05);
    // A picture of the head alone is filled more than the stage, hence the higher share.
    EXPECT_GT(solid(*view->m3dModelViewport->Shoot(200, 200, Sim3DScene::Head)), .2);

    auto* other = CreateFromTemplate<View>("other", Look::Page);
    settle(2);
    picture("no_character");
    // Exactly 0: the first figure is still alive on its own stage, and not one solid pixel of it
    // may show up here.
    EXPECT_EQ(solid(*other->m3dModelViewport->texture()), 0);

    view->node().Destroy();
    // A stage takes its figure along when it is destroyed. The handle turns false then, which the
    // bare pointer couldn't tell.
    Handle<Sim3DChara> left = chara;
    settle(2);
    EXPECT_FALSE(left);

    auto* last = Sim3DChara::Create(MdlSettingSecretary());
    other->m3dModelViewport->Attach(*last);
    other->m3dModelViewport->Clear();
    // Clear() switches the figure off at once, and its node can still be asked in the same frame.
    EXPECT_FALSE(last->node().active()) << "in this frame the next one may come to stand there";
}
