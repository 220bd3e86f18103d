// Plays the moves of the match one at a time, frame by frame, with where their actors begin and end.
#include "engine/Clock.h"
#include "framework/ab/Manager.h"
#include "match/AbPackage.h"
#include "matchcore/HistoryDataLoader.h"
#include "matchcore/LogicTableFile.h"
#include "matchcore/MatchMath.h"
#include "matchcore/NamedEnum.h"
#include "matchcore/Playset.h"
#include "tools/debug/FitGUI.h"
#include "tools/match/ViewerScene.h"

namespace Palvo::Scenes::PlaysetViewer {
namespace {

namespace FitGUI = RORUR::Common::FitGUI;
using Bundles = RORUR::Ab::Manager;
using Role = PLAYSET_ACTORTYPE_ID;

// Turns seconds into frames in both places that need it: the clock's delta in Update and the
// length of a clip in ShowSingleMotion. A clip of 2 seconds ends at frame 60.
constexpr float FRAME_RATE = 30;
constexpr int kFirstResult = 0;
// The position here is the result itself. SetMotion casts it to PLAYSET_RESULT_ID, and
// ShowSceneFile takes the position within a row's sceneData for it, so the order must agree with
// both.
constexpr const char* kResults[] = {"BIG_SUCCESS", "SUCCESS", "FAILURE", "BIG_FAILURE"};
constexpr const char* kRoles =  // in the order of PLAYSET_ACTORTYPE_ID
    "INVALID, BAL, BLH, PSR, GKP, BM1, PM1, DFS, SPT";
constexpr const char* kPlays =  // in the order of PLAYSET_PLAYTYPE_ID
    "INVALID, SHOOT, LONG_SHOOT, SHORT_PASS, LONG_PASS, TRAP, FREE_TRAP, DRIBBLE_THROUGH, FREE_DRIBBLE, THROW_IN, FK_SHOOT, PK, "
    "TACKLE, SERIAI, GK_SAVING, GK_THROUGH, GK_TOBIDASI, GK_PASS, BLOCK, CLEAR, PASS_CUT, GK_1VS1_SHOOT, GK_1VS1_SHORT_PASS, "
    "GK_1VS1_LONG_PASS, GK_1VS1_DRIBBLE_THROUGH";

String placeLine(const char* when, Vec3 at, float degrees) {
    return Format::text("\n      {0} POS({1:F2}, {2:F2}, {3:F2}) ANG {4:F2}", when, at.x, at.y, at.z, degrees);
}

// What one model does at present. The frames in info count on the same scale as mFrame, so actors
// of one playset can enter and leave at different times.
struct Actor {
    Handle<MatchModelUtil> model;
    String motion = "", heading;  // without a motion he takes no part
    PlaysetActorMotInfo info;

    // Clears the motion alone: heading and info keep their old values. Whoever reads them must
    // test the motion first, as Update and infoText do.
    void leave() { motion = ""; }
    // Registers the clip under the name by which pose() later sets it on the model. The package
    // must be loaded by then, and the caller still has to fill in heading and info.
    void play(const char* package, const String& name) {
        motion = name;
        HistoryDataLoader::AddMotionInfo(name, Bundles::LoadAsset<engine::Motion>(Bundles::GetData(package), name + ".anim"));
    }
};

// SetMotion and ShowSingleMotion both fill mActors and set mFrame to 0. From then on Update poses
// the models and moves mFrame, and infoText reads the result back from them. The panel changes the
// same fields, so its effect shows with the next Update.
class Scene : public ViewerScene {
    // Until the last line no actor has a motion, so Update poses nobody while this still loads,
    // and drawPanel keeps OnGUI back until it has ended.
    Routine InitDownload() override {
        mPanelHeight = .44f;  // of the screen's height
        co_await LoadDummies();
        Array<String> packages = {MATCH_MOTION_PACKAGE, MATCH_BALL_MOTION_PACKAGE, MATCH_LOGIC_PACKAGE};
        co_await LoadAbPackages(packages);
        co_await LoadStadium();
        HistoryDataLoader::InitLogicTables();

        // The ids run on until the first one without a row. A row without a first actor is left
        // out of mPlaysets, but doesn't end the search.
        for (int id = 0; auto* row = HistoryDataLoader::PlaysetDataTbl(id); ++id) {
            bool isMove = row->actor1 != Role::INVALID;
            if (isMove) mPlaysets.add(id);
        }

        // The order of the models must match that of the roles in SetMotion: first actor, second
        // actor, ball.
        mActors[0].model = &addPlayer(kHome);
        mActors[1].model = &addPlayer(kAway);
        mActors[2].model = &addBall();
        mViewerCamera->SetPose({.target = {0, -1.5f, 1}, .angles = {25, 25, 0}, .distance = 15});
        SetMotion(mPlaysets.get(0), kFirstResult);
    }

    // An id without a row changes nothing, so the motion shown before goes on. The result must be
    // an index of kResults, since infoText looks it up there unchecked.
    void SetMotion(int playset, int result) {
        const PlaysetData* row = HistoryDataLoader::PlaysetDataTbl(playset);
        if (!row) return;

        mPlaysetIdx = playset;
        mResult = result;
        // ShowRole takes flags, motions and places from mScene, so this comes before the loop.
        mScene = MPlayset::getPlaysetSceneInfo(playset, PLAYSET_RESULT_ID(result));

        // The ball is no column of the row. It is asked for each time, and its flag in mScene
        // decides whether it takes part.
        const Role roles[] = {row->actor1, row->actor2, Role::BAL};
        for (size_t i = 0; i < std::size(roles); ++i) ShowRole(mActors[i], roles[i], int(i) + 1);
        mFrame = 0;
    }

    void ShowRole(Actor& actor, Role role, int number) {
        // A role is also the index into the arrays of mScene. INVALID is ruled out before the flag
        // is looked up.
        bool takesPart = role != Role::INVALID && mScene.assignActorFlag[size_t(role)];
        if (!takesPart) return actor.leave();

        bool isBall = role == Role::BAL;
        actor.play(isBall ? MATCH_BALL_MOTION_PACKAGE : MATCH_MOTION_PACKAGE, MPlayset::getMotionName(mScene.file, role));
        actor.info = mScene.actorMotInfo[size_t(role)];

        std::string roleName = nameIn(kRoles, int(role));
        std::string playName = nameIn(kPlays, int(mScene.actorPlayType[size_t(role)]));
        actor.heading = isBall ? "\nBALL " + actor.motion
                               : Format::text("\nACT{0} [{1}] {2} : {3}", number, roleName, playName, actor.motion);
    }

    // Goes to another playset, and round at both ends.
    void Step(int by) {
        // The shown playset may be absent from mPlaysets, since a typed id can lead to a row
        // without a first actor. Then this finds the next higher move: with 3, 5 and 9 in the list
        // and 6 shown it is index 2, and a step of -1 leads to 5. The search needs the rising
        // order.
        auto shown = std::ranges::lower_bound(mPlaysets, mPlaysetIdx);
        int index = int(shown - mPlaysets.begin()) + by;
        // However far a step overshoots, it lands on the very end: -10 from index 3 gives -7, and
        // so the last playset.
        if (index < 0) index = mPlaysets.size() - 1;
        if (index >= mPlaysets.size()) index = 0;
        SetMotion(mPlaysets[index], kFirstResult);
    }

    // Below 0 comes the last playset, and after the last one the first.
    void ShowTypedPlayset(int playset) {
        // Ids in between pass unchanged, even those that mPlaysets lacks. SetMotion ignores one
        // that has no row.
        if (playset < 0) playset = mPlaysets.last();
        if (playset > mPlaysets.last()) playset = mPlaysets.first();
        SetMotion(playset, kFirstResult);
    }

    // Several playsets may share a scene file: the last of them is shown.
    void ShowSceneFile(int file) {
        for (int i = mPlaysets.size() - 1; i >= 0; --i) {
            auto& scenes = HistoryDataLoader::PlaysetDataTbl(mPlaysets[i])->sceneData;
            // The place where the file stands in sceneData is the result to show: at index 2 it is
            // FAILURE. A file that no move uses leaves the display as it was.
            auto found = std::ranges::find(scenes, file, &PlaysetSceneData::file);
            if (found != scenes.end()) return SetMotion(mPlaysets[i], int(found - scenes.begin()));
        }
    }

    // Leaves mPlaysetIdx, mResult and mScene alone, so the first line of the text still names the
    // last playset, and the stepper goes on from there.
    void ShowSingleMotion(int id) {
        if (id < 0 || id >= int(PLAYER_MOTION_ID::NUM)) return;
        for (Actor& actor : mActors) actor.leave();
        Actor& player = mActors[0];
        player.play(MATCH_MOTION_PACKAGE, GetPlayerMotionName(PLAYER_MOTION_ID(id)));
        auto clip = HistoryDataLoader::GetMotionData(player.motion);
        player.heading = "\nACT1 " + player.motion;
        // The product is cut to a whole frame: 1.25 seconds give 37.5 and so 37. Without a clip
        // the motion ends where it starts, at frame 0.
        player.info = {.startFrame = 0, .endFrame = clip ? int(clip->length * FRAME_RATE) : 0};
        mFrame = 0;
    }

    void Update() override {
        // If nobody takes part this stays -1, and the last line of the method then holds mFrame at
        // 0.
        int last = -1;
        for (Actor& actor : mActors) {
            bool takesPart = !actor.motion.empty();
            if (takesPart) last = std::max(last, actor.info.endFrame);
            // Both ends count as seen. An actor outside his frames is hidden but still posed,
            // because infoText reads the place of his body all the same.
            bool isSeen = takesPart && actor.info.startFrame <= mFrame && mFrame <= actor.info.endFrame;
            SetModelActive(actor.model.get(), isSeen);
            if (takesPart) pose(actor);
        }
        if (!mPause) mFrame += Clock::deltaTime() * FRAME_RATE;
        // Going back from frame 0 while paused gives -1, which ends up at 0 again and not at the
        // last frame.
        if (mFrame < 0 || mFrame > last) mFrame = 0;
    }

    // The model stays at the origin of the scene: the clip itself moves its bones over the pitch.
    void pose(Actor& actor) const {
        // The motion is set anew in each Update, so a change of mFlip or of the frame shows even
        // during a pause.
        actor.model->resetMotion();
        actor.model->SetMotion(actor.motion, mFlip);
        actor.model->setMotionFrame(mFrame);
        actor.model->UpdateMotionDraw();
    }

    String infoText() const {
        constexpr int kNoFile = PLAYSET_SCENE_FILE_ID_NUM;
        String file = mScene.file == kNoFile ? String("-") : GetPlaysetSceneFileIdString(mScene.file);
        String text = Format::text("[{0:D3}] {1} : FRAME[{2}] {3}", mPlaysetIdx, file, int(mFrame), kResults[mResult]);

        // A match plays some results mirrored, and mScene has the places for that. Here only the toggle mirrors the clip, and the
        // places follow it.
        bool arePlacesMirrored = bool(mScene.flip);
        // The sign that turns the places to the side of the clip. If mScene is mirrored and the
        // toggle is off, it is -1: x = 12 becomes -12, and an angle of 30 becomes -30. If both
        // agree, the places stay as they are.
        float side = mFlip == arePlacesMirrored ? 1 : -1;
        for (const Actor& actor : mActors) {
            if (actor.motion.empty()) continue;
            // The cast fails for the ball alone, which addBall made, so the static_cast beside it
            // holds.
            auto* player = dynamic_cast<MatchPlayer*>(actor.model.get());
            Node& body = player ? *player->bip() : *static_cast<MatchBall&>(*actor.model).m_model_parent;  // bip: his hip
            // The first line is measured on the posed model, while the other two come from the
            // data of the playset. Comparing them shows whether the clip fits its places.
            text += actor.heading + placeLine("[NOW]  ", body.position(), body.eulerAngles().y) +
                    placeLine("[START]", actor.info.startPos * Vec3(side, 1, 1), MTC_RAD_TO_DEG(actor.info.startAngleY) * side) +
                    placeLine("[END]  ", actor.info.endPos * Vec3(side, 1, 1), MTC_RAD_TO_DEG(actor.info.endAngleY) * side);
        }
        return text;
    }

    // Draws a field, and gives the number that the user has just typed into it.
    std::optional<int> NumberField(const char* field) {
        // The text is kept from one drawing to the next, but counts only once the edit has ended,
        // so a half-typed number starts nothing.
        mTyped[field] = FitGUI::TextFieldLabel(field, mTyped.get(field, ""), 90);
        if (!FitGUI::HasEditEnded()) return {};
        auto number = Format::toWhole(mTyped[field]);
        // A number beyond the range of int, such as 3000000000, is treated like text that is no
        // number.
        bool fits = number && *number >= INT32_MIN && *number <= INT32_MAX;
        return fits ? std::optional(int(*number)) : std::nullopt;
    }

    void OnGUI() override {
        if (FitGUI::Button("Play", 90, 40)) mFrame = 0;
        FitGUI::Beside();
        if (FitGUI::Button("Camera", 110, 40)) mViewerCamera->ResetCamera();
        FitGUI::Beside();
        mFlip = FitGUI::Toggle(mFlip, "Flip");
        FitGUI::Beside();
        mPause = FitGUI::Toggle(mPause, "Pause");

        // First stands the name by which tests find the buttons, and last the text beside them.
        if (int by = FitGUI::Stepper("Playset", {-10, -1, 1, 10}, "Playset")) Step(by);
        if (mPause) {
            FitGUI::Beside();
            int frames = FitGUI::Stepper("Frame", {-1, 1}, "Frame");
            // Drops the fraction left from running: 12.7 becomes 12, and a step of 1 leads to 13.
            // Update brings a frame beyond the ends back to 0.
            mFrame = std::floor(mFrame) + float(frames);
        }

        int result = FitGUI::SelectionGrid(mResult, {std::begin(kResults), std::end(kResults)}, 4);
        // Only a change may get through, because SetMotion starts from frame 0 and would otherwise
        // hold the motion there with each drawing.
        if (result != mResult) SetMotion(mPlaysetIdx, result);

        if (auto playset = NumberField("Playset")) ShowTypedPlayset(*playset);
        FitGUI::Beside();
        if (auto file = NumberField("Scene")) ShowSceneFile(*file);
        FitGUI::Beside();
        if (auto motion = NumberField("Motion")) ShowSingleMotion(*motion);

        FitGUI::Label(infoText());
    }

    Array<int> mPlaysets;  // the rows of the table that hold a move, in rising order
    Actor mActors[3];      // two players and the ball
    PlaysetSceneInfo mScene;
    // mPlaysetIdx is the id of a row in the table, not an index into mPlaysets.
    int mPlaysetIdx = 0, mResult = 0;
    // Keeps its fraction, since one Update may last less than a frame of the clip: a sixtieth of a
    // second adds 0.5.
    float mFrame = 0;
    bool mPause = false, mFlip = false;
    Map<String, String> mTyped;
};

SCENE_CLASS(kSceneClass) = {"PlaysetViewer", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::PlaysetViewer
