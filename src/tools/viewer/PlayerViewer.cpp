// Everybody whom the game can put together, with his card: for developers, and for the pictures on cards.
#include "api/Kit.h"
#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Window.h"
#include "engine/ui/Kit.h"
#include "framework/Localize.h"
#include "framework/scene/Manager.h"
#include "model/ClManagerData.h"
#include "model/UniformSetting.h"
#include "model/ext/Clubs.h"
#include "shell/scene/Screen.h"
#include "tools/debug/Manager.h"
#include "tools/viewer/CameraController.h"
#include "tools/viewer/CaptureTool.h"
#include "ui/CellParts2Steps.h"
#include "widgets/Emblem.h"
#include "widgets/IconPos.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/RadioBtn.h"
#include "widgets/cards/ManagerDetailShield.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::PlayerViewer {
namespace {

using namespace HttpRequest;
using namespace Base::Sim3D;

constexpr const char* kNoModel = "モデルが表示されていません";
// Goes to files::write() as it stands, without the dataFolder() that the paths of CaptureTool
// begin with.
constexpr const char* kPictures = "../PlayerCapture/";

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::RadioBtn, mRadioBtnList, top);
    ELEMENT(InputField, mInputField, text("viewer_id"), top, span(.24f));
    ELEMENT(Button, mBtnPrev, top, span(.38f));
    ELEMENT(Button, mBtnNext, top, span(.38f));

    ELEMENT(Label, mMessage, top);
    ELEMENT(Sim3DScene, mViewPortBody, top, tall(480), span(1));

    // Holds all that the toggle mUIShow hides. The submenu is outside it, or the toggle would
    // vanish together with the cards.
    ELEMENT(Node, mContentRoot);
    ELEMENT(PlayerDetailShield, mPlayerDetailShieldPi, in(mContentRoot), span(.3f));
    ELEMENT(ManagerDetailShield, mManagerDetailShieldPi, in(mContentRoot), span(.3f));
    ELEMENT(Shared::PositionsDiagram, mPositionsDiagramPi, in(mContentRoot), span(.3f));
    ELEMENT(Shared::IconPos, mIconPosPi, in(mContentRoot), span(.15f));
    // One line each for name, country and the five entries of Person::looks; ShowLooks() has as
    // many labels and must keep pace.
    ELEMENT(CellParts2Steps[7], mLooks, in(mContentRoot));
    ELEMENT(Shared::Emblem, mNationFlagPi, in(mContentRoot));

    ELEMENT(Node, mSubMenu);
    ELEMENT(Toggle, mUIShow, text("viewer_ui"), in(mSubMenu), span(.5f));
    ELEMENT(Toggle, mCameraLock, text("viewer_camera_lock"), in(mSubMenu), span(.5f));
    ELEMENT(Toggle, mTglMotionPlay, text("viewer_motion_play"), in(mSubMenu), span(.5f));
    ELEMENT(Toggle, mUniformHome, text("viewer_home"), in(mSubMenu), span(.5f));
    ELEMENT(InputField, mUniformId, text("viewer_npc_team"), in(mSubMenu));
    ELEMENT(Button, mUniformLocal, text("viewer_plain_kit"), in(mSubMenu));
    ELEMENT(Button, mCameraReset, text("viewer_camera_reset"), in(mSubMenu));
    ELEMENT(Label, mMotionTxt, text("viewer_motion"), in(mSubMenu), span(.5f));
    ELEMENT(Button, mDefaultMotionBtn, say("(デフォルト)"), in(mSubMenu), span(.5f));
    ELEMENT(Button, mBtnMotionPrev, in(mSubMenu));
    ELEMENT(Button, mBtnMotionNext, in(mSubMenu));

    ELEMENT(Button, mBtnCapture, text("viewer_capture"));
    ELEMENT(Button, mBtnCaptureAll, text("viewer_capture_all"));
    ELEMENT(Button, mBtnCaptureCards, text("viewer_capture_cards"));
};

// mType is the kind chosen now, and mPeople keeps the last person of each kind, so that a change
// of tab needs no new request. Typed ids, buttons and arrow keys all go through Go(), which asks,
// stores and then shows. The capture routines steer the same screen from outside, through the
// overrides of Viewer further down.
class Scene : public Screen<Builder, View>, public Viewer {
    void OnDestroyScene() override {
        RORUR::DebugMenu::DebugMenu::SetButtonShown(true);
        Screen::OnDestroyScene();
    }

    void Show() override {
        RORUR::DebugMenu::DebugMenu::SetButtonShown(false);
        // A kind that nobody was found for yet has a null person here, and the screen is emptied.
        auto choose = bind(this, [this](int type) {
            mType = Type(type);
            ShowPerson(mPeople[mType]);
        });
        mView->mRadioBtnList->SetBtns({"選手", "監督", "エージェント", "秘書"}, choose);  // in the order of Type
        mView->mInputField->onEndEdit = bind(this, &Scene::Search);
        // mPeople[mType] may be null, but then ShowNeighbour() has switched both buttons off, so
        // no click gets this far.
        mView->mBtnNext->onClick = bind(this, [this] { Go(mPeople[mType]->next.id); });
        mView->mBtnPrev->onClick = bind(this, [this] { Go(mPeople[mType]->prev.id); });
        // Comes before ShowSubMenu(), whose handlers for lock and reset use mCamera.
        mCamera = mView->mViewPortBody->node().AddComponent<CameraController>();
        ShowSubMenu();
        ShowFlagBesideCountry();
        // Puts "-" in every line and switches the arrow buttons off. WatchKeys() starts after this
        // because it trusts their state.
        ShowPerson(nullptr);
        mView->StartRoutine(WatchKeys());
    }

    void OnBack2PreviousScene() override { RORUR::Scene::Manager::ChangeSceneNoReturn("Title"); }

    // ---- Whom it shows

    void Search(const String& text) {
        auto id = Format::toWhole(text);
        if (id) Go(int(*id));
        else Tell("数値で入力してください");
    }

    // The tab may change before the answer comes, so the kind is remembered from the time of
    // asking. If a player is asked for and the user goes on to head coaches, the player is stored
    // for his tab, but the coach stays on the screen. After a refusal the former person stays,
    // with his neighbours.
    void Go(int id) {
        Find(mType, id, mLanguage, bind(this, [this, type = mType](const Ref<Person>& person, const Refusal& refusal) {
            if (!person) return Tell(refusal.inShort());
            mPeople[type] = person;
            if (type == mType) ShowPerson(person);
        }));
    }

    // The left arrow key leads to the next id, and the right one to the previous: the other way round than the buttons look.
    Routine WatchKeys() {
        for (;; co_await nextFrame()) {
            if (!mView->mContentRoot->active()) continue;  // while the cards are hidden, the arrows do nothing
            // The look at interactable() also keeps a null person or the id 0 from being used. If
            // both keys go down in one frame, the next id wins.
            if (Input::pressed(Key::Left) && mView->mBtnNext->interactable()) Go(mPeople[mType]->next.id);
            else if (Input::pressed(Key::Right) && mView->mBtnPrev->interactable()) Go(mPeople[mType]->prev.id);
        }
    }

    // Null empties the screen: a fresh Person has no card, looks or neighbours, so the same steps
    // serve for both cases. `loaded` is called only if there is a person. The toggle for motion is
    // set without notice, since its handler would complain about a missing model while the new one
    // is still loading.
    void ShowPerson(const Ref<Person>& person, const Callback<>& loaded = {}) {
        mView->mMessage->SetText("");
        auto shown = person ? person : New<Person>();
        mView->mInputField->SetText(person ? Format::text("{0}", person->id) : String(""));
        ShowNeighbour(*mView->mBtnPrev, "◀ ", shown->prev);
        ShowNeighbour(*mView->mBtnNext, "▶ ", shown->next);
        ShowLooks(*shown);
        ShowCards(*shown);
        mView->mViewPortBody->Clear();
        // Set before the model has loaded, which is why ExpectModel() asks for bodyMotion() too.
        mChara = person ? LoadChara(person->model, loaded) : nullptr;

        // Everybody but a secretary begins to move, even if the person before him stood still.
        if (person && mType != Secretary) mView->mTglMotionPlay->SetIsOnWithoutNotify(true);
        // Has to follow the change of mChara, as the motion buttons are shown only when there is
        // one.
        ShowMotions();
    }

    // Returns at once, with the figure attached but not loaded. When loading ends, the motions are
    // stopped and the speed is taken from the toggle as it is at that moment. `loaded` comes last,
    // so that a capture goes on only after this; it may be the empty default and is called all the
    // same.
    Sim3DChara* LoadChara(const Ref<MdlSetting>& model, const Callback<>& loaded) {
        auto* chara = Node::Create("Sim3DChara")->AddComponent<Sim3DChara>();
        mView->mViewPortBody->Attach(*chara);
        chara->AbLoad(model, bind(this, [this, chara, loaded] {
            chara->StopMotionAll();
            if (chara->bodyMotion()) chara->bodyMotion()->speed = mView->mTglMotionPlay->isOn() ? 1.f : 0.f;
            loaded();
        }));
        return chara;
    }

    // With the id 1002 the button reads "▶ 1002 " and then the name; a secretary's neighbour has
    // no name and shows the number alone. An id of 0 gives "-" and a button that can't be pressed.
    static void ShowNeighbour(Button& button, const char* arrow, const Person::Neighbour& neighbour) {
        button.SetInteractable(neighbour.id > 0);
        button.SetText(neighbour.id > 0 ? arrow + Format::text("{0} ", neighbour.id) + neighbour.name : String("-"));
    }

    // Moves the flag out of mContentRoot into the line of the country, next to its value. Once is
    // enough, because ShowLooks() only changes the flag and hides or shows it.
    void ShowFlagBesideCountry() {
        using namespace engine::kit;
        constexpr int kCountry = 1;  // its line in ShowLooks()
        put(*mView->mLooks[kCountry]->node().FindBelow("mValueTxt")->parent(), mView->mNationFlagPi);
        sized(mView->mNationFlagPi, 44, 30);
    }

    void ShowLooks(const Person& person) {
        constexpr const char* kNames[] = {"viewer_name", "viewer_country", "viewer_body", "viewer_face", "viewer_hair",
            "viewer_skin_color", "viewer_hair_color"};
        // Name and country come first and the looks follow, in the order of kNames. A secretary
        // has no looks, so she brings two values for seven lines: get() is then asked beyond the
        // end, and those lines show "-".
        Array<String> values = {person.name, person.country ? GetCountryNameShort(person.country) : String("")};
        for (auto& look : person.looks) values.add(look);
        for (int i = 0; i < mView->mLooks.size(); ++i) {
            String value = values.get(i);
            mView->mLooks[i]->UpdateView(T(kNames[i]), value.empty() ? "-" : value);
        }
        mView->mNationFlagPi->SetActive(person.country != 0);
        if (person.country) mView->mNationFlagPi->SetFlag(person.country);
    }

    // Which card appears depends on which of player, coach and agent is set, not on mType. Coaches
    // and agents share one shield. A secretary or an empty Person has none of the three, and every
    // card is hidden.
    void ShowCards(const Person& person) {
        bool isCoach = person.coach || person.agent;
        mView->mPlayerDetailShieldPi->SetActive(bool(person.player));
        mView->mPositionsDiagramPi->SetActive(bool(person.player));
        mView->mIconPosPi->SetActive(bool(person.player));
        mView->mManagerDetailShieldPi->SetActive(isCoach);
        mView->mPlayerDetailShieldPi->SetTouchable(false);
        mView->mManagerDetailShieldPi->SetTouchable(false);
        if (person.coach) mView->mManagerDetailShieldPi->PopulateData(person.coach);
        if (person.agent) mView->mManagerDetailShieldPi->PopulateData(person.agent);
        // Everything below reads the player.
        if (!person.player) return;
        mView->mPlayerDetailShieldPi->PopulateData(person.player);
        mView->mPositionsDiagramPi->Set(person.player);
        mView->mIconPosPi->SetPosDetail(person.player->pd_id);
    }

    // ---- What he does and wears, and how he is seen

    void ShowSubMenu() {
        // The toggles are switched on before they get their handlers. The other way round, the one
        // for motion would run at once and report that no model is there.
        Toggle* toggles[] = {mView->mUIShow, mView->mCameraLock, mView->mTglMotionPlay, mView->mUniformHome};
        for (auto* toggle : toggles) toggle->SetIsOn(true);

        mView->mUIShow->onValueChanged = bind(this, [this](bool on) { mView->mContentRoot->SetActive(on); });
        mView->mCameraLock->onValueChanged = bind(this, [this](bool on) { mCamera->mLocked = on; });
        mView->mCameraReset->onClick = bind(this, [this] { mCamera->Reset(); });

        // Speed 0 freezes the figure in the middle of its motion, and 1 lets it go on from there.
        mView->mTglMotionPlay->onValueChanged = bind(this, [this](bool on) {
            if (ExpectModel()) mChara->bodyMotion()->speed = on ? 1.f : 0.f;
        });

        mView->mUniformId->onEndEdit = bind(this, &Scene::AskForKit);
        // A kit without any data from the server is the plain one.
        mView->mUniformLocal->onClick = bind(this, [this] {
            // An agent can wear the plain kit, though no team's.
            if (mType == HeadCoach) return Tell("監督のユニフォームは変更できません.");
            constexpr bool kHome = true;
            if (ExpectModel()) Dress(New<SSvTeamEditDispUniform>(), kHome);
        });

        // mMotion keeps its number, so the motion buttons go on from where they were.
        mView->mDefaultMotionBtn->onClick = bind(this, [this] {
            if (ExpectModel()) mChara->StopMotionAll();
        });
        mView->mBtnMotionPrev->onClick = bind(this, [this] { Move(-1); });
        mView->mBtnMotionNext->onClick = bind(this, [this] { Move(1); });

        mView->mBtnCapture->onClick = bind(this, &Scene::TakeCapture);
        // The routine gets this scene as its Viewer and shows each person on this very screen
        // while it runs.
        mView->mBtnCaptureAll->onClick = bind(this, [this] { mView->StartRoutine(CaptureModels(this)); });
        mView->mBtnCaptureCards->onClick = bind(this, [this] { mView->StartRoutine(CaptureCards(this)); });
    }

    // Tells the user when no model is there, and returns false then.
    bool ExpectModel() {
        if (!mChara || !mChara->bodyMotion()) Tell(kNoModel);
        return mChara && mChara->bodyMotion();
    }

    // Leafs through the motions. Only secretaries have buttons for it.
    void Move(int by) {
        // No limit is checked here: ShowMotions() switches off the button that would lead below 0
        // or beyond Motion::Bow. mMotion is not reset for a new person.
        if (!ExpectModel()) return;
        mMotion += by;
        mChara->SetMotion(Motion(mMotion));
        ShowMotions();
    }

    // Each button is named after the motion it leads to. At motion 0 the left one reads "Motion
    // -1" and is off, and the right one leads to 1.
    void ShowMotions() {
        bool isSecretary = mChara && mType == Secretary;
        auto show = [isSecretary](Button& button, int motion) {
            button.SetActive(isSecretary);
            button.SetText(Format::text("Motion {0}", motion));
            button.SetInteractable(motion >= 0 && motion <= int(Motion::Bow));
        };
        show(*mView->mBtnMotionPrev, mMotion - 1);
        show(*mView->mBtnMotionNext, mMotion + 1);
    }

    // Kind, model and number are checked in this order, and the user is told only the first thing
    // that is wrong. Players and secretaries get past the first check.
    void AskForKit(const String& text) {
        auto team = Format::toWhole(text);
        if (mType == HeadCoach || mType == ZMAgent) return Tell("監督/エージェントのユニフォームは変更できません.");
        if (!ExpectModel()) return;
        if (!team) return Tell("NPCチームIDは, 数値で入力してください");
        // Runs when the server has answered. The model may be gone by then, so mChara is looked at
        // again.
        auto dress = [this](const Ref<SSvTeamEditDispUniform>& kit, const Refusal& refusal) {
            if (!kit) Tell(refusal.inShort());
            else if (mChara) Dress(kit, mView->mUniformHome->isOn());
        };
        // The toggle means home, while the server is asked for away; Dress() takes home again.
        bool isAway = !mView->mUniformHome->isOn();
        FindKit(int(*team), isAway, bind(this, dress));
    }

    // Changes the settings of the figure on the screen and then has it put them on; without
    // ApplyUniform() nothing would be seen. IsGK is carried over from the old settings. The caller
    // must have made sure that mChara is there.
    void Dress(const Ref<SSvTeamEditDispUniform>& uniform, bool isHome) {
        auto& setting = *mChara->MdlSettings();
        setting.Uniform = New<UniformSetting>(isHome, uniform, setting.IsGK);
        mChara->ApplyUniform();
    }

    // ---- Pictures

    static bool Save(engine::Texture& shot, const std::string& path) {
        // An empty result means that there is no picture to write, and counts as a failure just
        // like a file that can't be written.
        std::string png = engine::Graphics::png(shot);
        return !png.empty() && files::write(path, png);
    }

    // Lets the camera of the 3D view draw once more, into a texture as large as the window, so the
    // picture has the figure without cards or buttons. The viewport is widened to the whole target
    // for this one drawing.
    void TakeCapture() {
        if (!ExpectModel()) return;
        auto& camera = *mView->mViewPortBody->m_RenderCamera();
        Vec2 size = engine::Window::size();
        auto shot = engine::Texture::target(int(size.x), int(size.y));
        auto usualTarget = camera.target;
        Rect usualViewport = camera.viewport;
        camera.target = shot;
        camera.viewport = {0, 0, 1, 1};
        camera.Render();
        // Target and viewport go back at once, or the view on the screen would stop being drawn
        // and later frames would land in the texture.
        camera.target = usualTarget;
        camera.viewport = usualViewport;
        String name = DateTime::local(Clock::wallMilliseconds()).text("yyyyMMdd_HHmmss");
        bool isSaved = Save(*shot, kPictures + std::string("tmp_") + name.c_str() + ".png");
        Tell(isSaved ? "撮影しました" : "保存できません", isSaved);
    }

    // kGameLanguage stands for the language of this scene; any other value goes through unchanged.
    // The namespace must be named in the call, or it would find this method instead of the
    // function in People.
    void Find(Type type, int id, int language, const Found& found) override {
        PlayerViewer::Find(type, id, language == kGameLanguage ? mLanguage : language, mKits, found);
    }

    // The kind and the person are stored first, because the other ShowPerson() reads mType and the
    // arrow buttons read mPeople. Afterwards the screen is as if the user had found this person
    // himself.
    void ShowPerson(Type type, const Ref<Person>& person, const Callback<>& loaded) override {
        mType = type;
        mPeople[type] = person;
        mView->mRadioBtnList->SetCurrentTab(type);
        ShowPerson(person, loaded);
    }

    // Needs a figure that has been shown and loaded; CaptureModels() waits for both. The motions
    // are stopped so that every head is taken in the same pose.
    bool SaveHead(const std::string& path) override {
        mChara->StopMotionAll();
        return Save(*mView->mViewPortBody->Shoot(240, 240, Sim3DScene::Head), path);
    }

    // Cuts the card out of the window, so it has to be visible there. Corners 0 and 2 lie opposite
    // each other: from (100, 50) and (400, 450) comes the area 100, 50 with a width of 300 and a
    // height of 400.
    bool SaveCard(const std::string& path) override {
        bool isPlayer = mType == Player;
        Node& card = isPlayer ? mView->mPlayerDetailShieldPi->node() : mView->mManagerDetailShieldPi->node();
        auto corners = card.corners();
        Vec3 lowerLeft = corners[0];
        Vec3 upperRight = corners[2];
        Vec3 size = upperRight - lowerLeft;
        return engine::Window::savePicture(path, {lowerLeft.x, lowerLeft.y, size.x, size.y});
    }

    void Tell(const String& message, bool isGood = false) {
        mView->mMessage->SetText(Format::text("<color={0}>{1}</color>", isGood ? "#0B8F4D" : "#E03131", message));
        // The countdown of the message before must end, or it would wipe out this one too early:
        // after messages at 0 and 2 seconds, the second stays until 5, not 3.
        mForgetting.Stop();
        mForgetting = mView->StartRoutine(Forget());
    }

    Routine Forget() {
        co_await seconds(3);
        mView->mMessage->SetText("");
    }

    Type mType = Player;
    // The index is the Type, so a new kind needs a place here as well.
    Ref<Person> mPeople[4];  // the last one of each kind
    // Null as long as nobody is shown.
    Handle<Sim3DChara> mChara;
    Handle<CameraController> mCamera;
    const UniformSettingGroup mKits;
    // Read once, when the scene is made; a later change of language has no effect on it.
    const int mLanguage = int(Palvo::Base::Localize::Manager::Language());
    // The number of a Motion, from 0 to Motion::Bow.
    int mMotion = 0;
    RunningRoutine mForgetting;  // empties the message after a while
};

SCREEN("Debug/Tools/PlayerViewer", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::PlayerViewer
