// People as screens show them: in any kit, turning, with all that they do.
#include "tools/Screens.h"

#include "api/Player.h"
#include "chara3d/Rotation.h"
#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"
#include "common/ThreadPool.h"
#include "engine/Files.h"
#include "engine/Settings.h"
#include "engine/ui.h"
#include "framework/ab/Manager.h"
#include "model/UniformSetting.h"

using namespace Palvo;
using namespace Palvo::Base::Sim3D;

namespace {

// Connects to the bundle host, for which no account is needed.
void openHost(const Callback<>& done) {
    using RORUR::Ab::Manager;
    // The managers hang on a node of their own, outside the view, and are made only if there is no
    // instance yet.
    if (!Manager::Instance()) {
        Node* managers = Node::Create("managers");
        managers->AddComponent<RORUR::Thread::ThreadPool>();
        managers->AddComponent<Manager>();
    }
    constexpr int kVersionLength = 8;  // the list of files begins with its version
    constexpr bool kRedownload = true, kIsStreamed = false;
    Callback<String, RORUR::Ab::Exception> onError;  // nobody needs it: `done` is also called after an error
    // If the list can't be read, the text is empty. Taking the first eight characters of that is
    // still valid and gives an empty version.
    std::string list = files::read(files::contentFolder() + "/host/ab_list.txt").value_or("");
    std::string version = list.substr(0, kVersionLength);
    // The setting has to end in a slash, since the folder is appended to it directly. The address
    // and version are set here before anything is loaded with them.
    Manager::Initialize(Settings::Get("server.root") + "assets/", version, RORUR::Ab::Define::Language::en);
    Manager::LoadInitializeData(kRedownload, kIsStreamed, done, onError);
}

// Shows one person at a time. The buttons for person and kit only raise a counter and call Load(),
// which builds a new character from the counters; motion, talk and turning act on the character
// that stands there now.
struct CharactersView : Component {
    ELEMENT(Label, mTitleTxt, text("characters_title"));
    ELEMENT(Sim3DScene, m3dModelViewport, tall(860), span(1));
    ELEMENT(Label, mMotionTxt);
    ELEMENT(Button, mPersonBtn, text("characters_person"));
    ELEMENT(Button, mKitBtn, text("characters_kit"));
    ELEMENT(Button, mMotionBtn, text("characters_motion"));
    ELEMENT(Button, mTalkBtn, text("characters_talk"));
    ELEMENT(Button, mFrameBtn, text("characters_frame"));
    ELEMENT(Button, mReverseBtn, text("characters_reverse"));

    void Show() {
        mPersonBtn->onClick = bind(this, [this] {
            ++mPerson;
            Load();
        });
        mKitBtn->onClick = bind(this, [this] {
            ++mKit;
            Load();
        });
        mMotionBtn->onClick = bind(this, &CharactersView::Move);
        mTalkBtn->onClick = bind(this, [this] { mChara->StartTalk(); });
        // The number is cast to a Frame, so this relies on the first three values of that enum
        // being the ones named below.
        mFrameBtn->onClick = bind(this, [this] {
            constexpr int kFrames = 3;  // the whole body, its upper half, the head
            mFrame = (mFrame + 1) % kFrames;
            m3dModelViewport->SetFrame(Sim3DScene::Frame(mFrame));
        });
        // The component is looked up at each tap, because every Load() makes a new character with
        // a rotation of its own.
        mReverseBtn->onClick = bind(this, [this] { mChara->node().GetComponent<Sim3DChara_Rotation>()->Reverse(); });
        // The first person is loaded only when the host reports, since Load() is what it calls
        // when done.
        openHost(bind(this, &CharactersView::Load));
    }

    // Replaces the person in view; the old one is cleared away before the new one is attached.
    // mMotion is not reset: if "Pleasure" (2) was last, the label is emptied here, and the next
    // tap goes on with "Anger" (3).
    void Load() {
        m3dModelViewport->Clear();
        mChara = Sim3DChara::Create(who());
        m3dModelViewport->Attach(*mChara);
        constexpr bool kImmediately = true;
        mChara->node().AddComponent<Sim3DChara_Rotation>()->Rotate(-20, kImmediately);
        mMotionTxt->SetText("");
    }

    // First come some players, then people of the stories, then one each of the other kinds.
    Ref<MdlSetting> who() const {
        constexpr int kPlayers = 6;
        constexpr int kRoles[] = {1002, 1003, 1022, 1025, 1026, 1027, 1028, 1029, 1031, 1041, 1046, 1047, 1048, 1049, 1050};
        constexpr int kSecretary = kPlayers + int(std::size(kRoles));
        constexpr int kManager = kSecretary + 1, kDoll = kManager + 1;
        // With 6 players and 15 roles, the secretary is 21, the manager 22 and the doll 23, so 24
        // people take turns. Person 7 is the second role, 7 - 6 = 1, which is 1003.
        int person = mPerson % (kDoll + 1);
        // Only the players and the doll wear the kit. For anyone else the kit button still counts
        // on, but builds the same person again.
        if (person < kPlayers) return MdlSettingPlayer(card(), kit());
        if (person < kSecretary) return MdlSettingDramaChara(kRoles[person - kPlayers], nullptr);
        if (person == kSecretary) return MdlSettingSecretary();
        return person == kManager ? MdlSettingManager(manager()) : MdlSettingDoll(kit());
    }

    Ref<HttpRequest::SSvPlayerDetail> card() const {
        auto card = New<HttpRequest::SSvPlayerDetail>();
        // The remainders differ so that features don't repeat together. Person 1 gets body
        // 1000002, skin 2 and face 2 * 100 + 1 + 1 = 202; person 4 has the same body, but skin 5
        // and face 501.
        card->body_id = 1000001 + mPerson % 3;
        card->skin_color = 1 + mPerson % 6;
        card->face_id = card->skin_color * 100 + 1 + mPerson % 4;  // each colour of the skin has faces of its own

        constexpr int kHairColors[] = {4, 10, 4, 12, 9, 4};
        // Steps of three within eleven give the first six players the hair 2, 5, 8, 11, 3 and 6,
        // so no two of them share one.
        card->hair_id = 2 + mPerson * 3 % 11;
        card->hair_color = kHairColors[mPerson % 6];

        constexpr int kGoalkeeper = 1, kForward = 11;
        card->number = 7 + mPerson * 8;
        card->pd_id = mPerson == 5 ? kGoalkeeper : kForward;  // the last of the players keeps goal
        return card;
    }

    Ref<HttpRequest::SSvModelInfo> manager() const {
        auto model = New<HttpRequest::SSvModelInfo>();
        model->face_id = 222;
        model->hair_id = 4;
        model->skin_color = 2;
        model->hair_color = 2;
        model->acce_id = 1;
        return model;
    }

    // A pattern and colours for each part.
    Ref<UniformSetting> kit() const {
        // Whatever is not assigned below stays as in the home kit.
        auto kit = UniformSetting::Home();
        constexpr int kColors[][3] = {
            {23, 1, 1}, {15, 4, 1}, {10, 24, 4}, {27, 1, 10}, {1, 16, 16}, {19, 12, 1}, {21, 1, 24}, {4, 11, 11}};
        // The divisor must match the number of rows above.
        auto& c = kColors[mKit % 8];
        // Shirts have eight patterns, shorts and socks four each. With mKit 5 the shirt takes
        // pattern 1000005, the other two 1000001, and the colours come from row 5. After eight
        // kits everything repeats.
        auto name = [&](const char* part, int patterns) {
            return Format::text("tex_ch_{0}_{1}_dif.psd", part, 1000000 + mKit % patterns);
        };
        kit->Sht = {.TexName = name("sht", 8), .Colors = {c[0], c[1], c[2], 0}};
        // The first two colours are swapped against the shirt, so the shorts stand out from it.
        // The number below takes the shirt's second colour for the same effect; in no row are the
        // first two equal.
        kit->Pnt = {.TexName = name("pnt", 4), .Colors = {c[1], c[0], c[2], 0}};
        kit->Sox = {.TexName = name("sox", 4), .Colors = {c[0], c[1], c[2], 0}};
        kit->UniNumColor = c[1];
        return kit;
    }

    void Move() {
        // The names are found by the number of the motion, so they must keep the order of Motion
        // and have an entry for each value below Num.
        constexpr const char* kNames[] = {"Idle", "Surprise", "Pleasure", "Anger", "Trouble", "Nod", "Persuasion", "Rejection",
            "Perplexity", "GoodPleasure", "GreatPleasure", "Bow", "Torphy"};
        // Counting comes first, so the first tap shows "Surprise" and "Idle" returns only after a
        // full round.
        mMotion = (mMotion + 1) % int(Motion::Num);
        mChara->SetMotion(Motion(mMotion));
        mMotionTxt->SetText(kNames[mMotion]);
    }

    Handle<Sim3DChara> mChara;
    int mPerson = 0, mKit = 0, mMotion = 0, mFrame = 0;
};

}  // namespace

void openCharacters() { CreateFromTemplate<CharactersView>("Tools/characters", Look::Page)->Show(); }
