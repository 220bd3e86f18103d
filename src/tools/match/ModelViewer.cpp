// One footballer, with every part, colour, pattern, expression and level of detail to switch.
#include "api/ColorDef.h"
#include "chara3d/FacialMotion.h"
#include "engine/space/Camera.h"
#include "framework/ab/Manager.h"
#include "match/AbPackage.h"
#include "matchcore/HistoryDataLoader.h"
#include "model/UniformSetting.h"
#include "tools/debug/FitGUI.h"
#include "tools/match/ViewerScene.h"
#include "ui/AbName.h"

#include <random>

namespace Palvo::Scenes::ModelViewer {
namespace {

namespace FitGUI = RORUR::Common::FitGUI;
using Bundles = RORUR::Ab::Manager;

// A choice of part, colour, expression or level is held in a Counter, often as an index into a
// Catalogue of asset names. The controls change these values and call Apply, which starts Dress
// again. Dress reads them all, loads the packages they name and puts the whole look on the one
// mFigure, so no control touches the figure by itself. InitDownload has to fill the catalogues and
// load the motions before the first Dress, which relies on both.
constexpr const char* kFaces[] = {"DEFAULT", "IDLE", "HAPPY", "SAD", "ANGRY", "PAINFUL", "TALKING", "SPECIAL_1", "SPECIAL_2",
    "SPECIAL_3", "SPECIAL_4", "SPECIAL_5", "SPECIAL_6", "SPECIAL_7", "SPECIAL_8", "SPECIAL_9", "SPECIAL_10"};
constexpr const char* kModes[] = {"Body\n編集モード", "Uniform\n編集モード", "その他\n編集モード"};
constexpr int kBodyMode = 0, kUniformMode = 1, kOtherMode = 2;  // their places among kModes
constexpr const char* kGarments[] = {"sht", "pnt", "sox"};
constexpr const char* kChannels[] = {"M", "R", "G"};  // the main colour, and those that replace red and green in the pattern
constexpr int kLevels = 3, kRandomPlayers = 20, kLargestNumber = 99;
constexpr Color kGreen = {0, 1, 0, 1};
constexpr const char* kStancePackage = "ch_bdy_basemodel_ev";

// A number that goes from `first` to the last one before `end`, and round.
struct Counter {
    int value = 0, first = 0, end = 1;
    // With first 1 and end 5, a step of -1 from 1 gives the place -1 and so the value 4; a step of
    // 10 from 4 gives 13 % 4 = 1 and so the value 2.
    void step(int by) {
        // An empty range counts as one place, since a remainder by zero is undefined.
        int count = std::max(end - first, 1);
        int place = (value - first + by) % count;  // negative when it has gone back beyond the first
        value = first + (place + count) % count;
    }
};

// The range is the list of names found. Since first stays 0, a value is also the index into names.
struct Catalogue : Counter {
    Array<String> names;
    String name() const { return names.get(value); }

    // Can be called again to add to the same list, as is done for the bodies with their three
    // beginnings; end moves along with each call.
    void scan(std::string_view begin, std::string_view ending) {
        for (auto& data : Bundles::DataList())
            if (data->name.startsWith(begin) && data->name.endsWith(ending)) names.add(data->name);
        end = names.size();
    }
};

// Cuts off the extension, for the texts shown and for the search: "ch_hir_0001.prefab" becomes
// "ch_hir_0001".
String stemOf(const String& name) { return name.substr(0, name.lastIndexOf(".")); }

class Scene : public ViewerScene {
    Routine InitDownload() override {
        mPanelHeight = .42f;
        mHair.scan("ch_hir_", ".prefab");
        mHead.scan("ch_fce_", ".prefab");
        // Players, the doll for clothes, and the referee.
        for (const char* bodies : {"ch_bdy_1", "ch_bdy_6", "ch_bdy_umpire"}) mBody.scan(bodies, ".prefab");
        // The place i means the same garment here, in mColors and in Dress, so all of them depend
        // on the order of kGarments.
        for (size_t i = 0; i < std::size(kGarments); ++i) mPatterns[i].scan(String("tex_ch_") + kGarments[i], "_dif.psd");
        co_await LoadDummies();
        Array<String> motions = {MATCH_FACIAL_MOTION_PACKAGE, kStancePackage};
        // Loaded once, because Dress uses the stance and the expressions again after each change.
        co_await LoadAbPackages(motions);
        Node::Create("Sun", mWorld.get())->AddComponent<Light>()->node().SetEulerAngles({35, 160, 0});
        mViewerCamera->SetPose({.target = {0, .1f, 0}, .angles = {8, 180, 0}, .distance = 4.6f});
        mViewerCamera->SetEnabled(false);  // fixed until its button is pressed
        // Kept so that the background button can return from green.
        mSky = mViewerCamera->camera().background;
        mFigure = Node::Create("Player", mWorld.get())->AddComponent<Figure>();
        co_await Dress();
    }

    // The newest choice replaces one that is still loading.
    void Apply() {
        mLoading.Stop();
        mLoading = mFigure->StartRoutine(Dress());
    }

    // The counters are read before and after the wait for the packages. Both readings agree
    // because a control that changes a part or a colour also calls Apply, which stops this run and
    // begins another.
    Routine Dress() {
        auto kit = UniformSetting::Home();
        UniformSetting::Part* const garments[] = {&kit->Sht, &kit->Pnt, &kit->Sox};  // in the order of kGarments
        for (size_t i = 0; i < std::size(garments); ++i) {
            auto& [cloth, red, green] = mColors[i];
            *garments[i] = {.TexName = mPatterns[i].name(), .Colors = {cloth.value, red.value, green.value}};
        }
        kit->UniNumColor = mNumberColor.value;
        // The kit's packages depend on the shirt number too, so a new number also has to come
        // through here.
        Array<String> names = KitMaterials::BundleNames(*kit, mUniNum);
        for (auto* part : {&mBody, &mHead, &mHair}) names.add(part->name());
        co_await LoadAbPackages(names);

        MatchLook look = dummyLook(kHome);  // of which only the face stays that the farthest body has
        look.parts = {.body = mBody.name(), .face = mHead.name(), .hair = mHair.name(), .acce = "", .isGK = mHaveGlove};
        look.light = STADIUM_SHADER_TYPE::NIGHT;
        // Made with look.light, so the light must be set before the kit.
        look.kit = New<KitMaterials>(kit, look.light);
        look.skin = Bundles::LoadAsset<Material>(AbName::Model::SkinMat(mSkin.value));
        look.hair_color = mHairColor.value;
        look.uniform_number = mUniNum;
        look.applyTo(*mFigure);
        // Set at each dressing, so that the chosen level holds for the new parts as well.
        mFigure->ShowLevel(mLevel.value);

        constexpr float kBeginning = 0;
        auto stance = Bundles::LoadAsset<engine::Motion>(Bundles::GetData(kStancePackage), "mn_idle_01.anim");
        auto* body = mFigure->bodyMotion();
        // The motion is sampled once at its beginning and not played, so the body holds a single
        // pose. Without a body motion or the stance, this step is left out.
        if (body && stance) body->Sample(*stance, kBeginning);
        // The index is cast straight to FACIAL_MOTION, so kFaces must keep the order of that enum.
        if (auto* face = mFigure->faceMotion()) face->Play(FacialMotion(FACIAL_MOTION(mFacial.value)));
    }

    void OnGUI() override {
        // These texts are written in two lines, but here each stands in one.
        if (FitGUI::Button(String(kModes[mMode.value]).replace("\n", " "), 230, 40)) mMode.step(1);
        FitGUI::Beside();
        FitGUI::Label(mStatus.replace("\n", ""));
        // Compared after the button above may have stepped the mode, so a press shows the new
        // panel in the same pass.
        if (mMode.value == kBodyMode) BodyButtons();
        if (mMode.value == kUniformMode) UniformButtons();
        if (mMode.value == kOtherMode) OtherButtons();
    }

    // Returns whether one of the buttons was pressed.
    bool Stepper(const String& name, Counter& counter, const String& shown, std::initializer_list<int> steps = {-1, 1}) {
        int by = FitGUI::Stepper(name, steps, shown);
        // Without a press the step is 0, which leaves the value where it is.
        counter.step(by);
        if (by) Apply();
        return by != 0;
    }

    // The colour, like the number, was looked up before the step, so the swatch also changes one
    // pass later.
    void ColorStepper(const String& name, Counter& counter, Color color) {
        Stepper(name, counter, Format::text("{0} {1,2}", name, counter.value));
        FitGUI::Beside();
        FitGUI::Swatch(color);
    }

    // The field is both the label and the key in mTyped, so each search needs a name of its own.
    // The stem must match as a whole: "0012" typed for hair finds "ch_hir_0012" and nothing
    // longer. A failed search changes the status alone and keeps the present part.
    void Search(const char* field, Catalogue& catalogue, const String& begin) {
        String typed = FitGUI::TextFieldLabel(field, mTyped.get(field, ""), 260);
        mTyped[field] = typed;
        if (!FitGUI::HasEditEnded()) return;
        String wanted = begin + typed;
        // The stems are in the order of names, so the place found can be used as the catalogue's
        // value.
        int found = catalogue.names.map(stemOf).indexOf(wanted);
        mStatus = wanted + (found < 0 ? "は\n見つかりませんでした。" : "\nを発見しました!");
        if (found < 0) return;
        catalogue.value = found;
        Apply();
    }

    void BodyButtons() {
        // Large steps go round as well: in a list of 30, a step of 100 from 0 ends at 10.
        Stepper("Hair", mHair, stemOf(mHair.name()), {-100, -10, -1, 1, 10, 100});
        Stepper("Head", mHead, stemOf(mHead.name()), {-100, -10, -1, 1, 10, 100});
        Stepper("Body", mBody, stemOf(mBody.name()));
        ColorStepper("HairColor", mHairColor, ColorDef::GetHairColor(mHairColor.value));
        ColorStepper("Skin", mSkin, ColorDef::GetSkinColor(mSkin.value));
        Search("ch_hir_", mHair, "ch_hir_");
        Search("ch_fce_", mHead, "ch_fce_");
    }

    void UniformButtons() {
        for (int i = 0; const char* garment : kGarments) {
            Stepper(garment, mPatterns[i], stemOf(mPatterns[i].name()));
            for (size_t channel = 0; channel < std::size(kChannels); ++channel) {
                // The main colour begins a row, and the other two channels stand beside it.
                if (channel > 0) FitGUI::Beside();
                Counter& color = mColors[i][channel];
                ColorStepper(String(garment) + kChannels[channel], color, ColorDef::GetUniformColor(color.value));
            }
            ++i;
        }
        Search("Shirt", mPatterns[0], "");
        ColorStepper("NumberColor", mNumberColor, ColorDef::GetUniformColor(mNumberColor.value));
        FitGUI::Beside();
        mTyped["Number"] = FitGUI::TextFieldLabel("Number", mTyped.get("Number", ""), 80);
        if (FitGUI::HasEditEnded()) OnEndEditUniformNumber(mTyped["Number"]);
    }

    // Text that isn't a whole number is ignored without a message. A number outside 0 to
    // kLargestNumber is refused with one, and mUniNum keeps its old value.
    void OnEndEditUniformNumber(const String& text) {
        auto number = Format::toWhole(text);
        if (!number) return;
        // Tested before the cast to int, so that a huge number can't wrap round into the range.
        bool fits = *number >= 0 && *number <= kLargestNumber;
        mStatus = fits ? Format::text("背番号 {0} を設定しました！", *number) : text + " は表現できない背番号です";
        if (!fits) return;
        mUniNum = int(*number);
        Apply();
    }

    void OtherButtons() {
        Stepper("Facial", mFacial, kFaces[mFacial.value]);
        Stepper("LOD", mLevel, Format::text("LOD{0}", mLevel.value));
        // Dress doesn't read mPlayer; the number only decides which parts ExchangeMatchPlayerModel
        // draws.
        if (Stepper("Player", mPlayer, Format::text("ModelViewerPlayer_{0}", mPlayer.value))) ExchangeMatchPlayerModel();

        // Toggle gives back the state wanted. Only a difference dresses the figure again, as this
        // runs on every pass.
        if (FitGUI::Toggle(mHaveGlove, "Gloves") != mHaveGlove) {
            mHaveGlove = !mHaveGlove;
            Apply();
        }

        // The label names the present state: enabled is free. InitDownload switches the camera
        // off, so a visit begins with the fixed one.
        if (FitGUI::Button(mViewerCamera->enabled() ? "Free\nCamera" : "Fixed\nCamera", 150, 80)) {
            mViewerCamera->SetEnabled(!mViewerCamera->enabled());
            mViewerCamera->ResetCamera();
        }
        FitGUI::Beside();
        // A reference, so that the assignment below changes the camera itself.
        Color& background = mViewerCamera->camera().background;
        if (FitGUI::Button(background == kGreen ? "緑背景" : "普通背景", 150, 80))
            background = background == kGreen ? mSky : kGreen;
    }

    // The same number is the same player throughout a visit.
    void ExchangeMatchPlayerModel() {
        std::mt19937 dice(mSeed + unsigned(mPlayer.value));
        // These three counters begin at 0, so the remainder is a valid value as it stands. An
        // empty list counts as 1 and gives 0.
        for (Counter* part : {&mHair, &mHead, &mBody}) part->value = int(dice() % unsigned(std::max(part->end, 1)));
        // If HairCount were 10, the remainder would be 0 to 8 and the colour 1 to 9.
        mHairColor.value = 1 + int(dice() % (ColorDef::HairCount - 1));  // 0 stands for the colour of the picture

        // The stepper has begun to load the old parts: these replace them.
        Apply();
    }

    // Number 0 can't be reached: a step back from 1 goes to UniformCount - 1.
    static constexpr Counter kUniformColor = {.value = 1, .first = 1, .end = ColorDef::UniformCount};
    Catalogue mHair, mHead, mBody, mPatterns[3];
    // By garment and channel.
    Counter mColors[3][3] = {{kUniformColor, kUniformColor, kUniformColor}, {kUniformColor, kUniformColor, kUniformColor},
        {kUniformColor, kUniformColor, kUniformColor}};
    Counter mNumberColor = {.value = ColorDef::UC_Gray4, .first = 1, .end = ColorDef::UniformCount};
    Counter mSkin = {.end = ColorDef::SkinCount};
    Counter mHairColor = {.value = 4, .end = ColorDef::HairCount};
    Counter mFacial = {.end = std::size(kFaces)};
    Counter mLevel = {.end = kLevels};
    Counter mPlayer = {.end = kRandomPlayers};
    Counter mMode = {.end = std::size(kModes)};
    int mUniNum = 0;
    bool mHaveGlove = false;
    // Drawn once for each scene object, so the same player number usually looks different on
    // another visit.
    const unsigned mSeed = std::random_device()();
    Color mSky;
    String mStatus = "Loadが終了しました。";
    // Holds the text of each field between passes, since the field has to be given its text anew
    // every time.
    Map<String, String> mTyped;
    // Dressed again rather than replaced. It also runs the routine that mLoading stops.
    Handle<Figure> mFigure;
    RunningRoutine mLoading;
};

SCENE_CLASS(kSceneClass) = {"ModelViewer", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::ModelViewer
