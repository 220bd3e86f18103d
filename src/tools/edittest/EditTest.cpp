#include "tools/edittest/EditTest.h"

#include "engine/Clock.h"
#include "engine/Window.h"
#include "engine/ui/Kit.h"
#include "framework/touch/Manager.h"
#include "model/features/RorizIrodiModel.h"
#include "model/open/Home.h"
#include "scenes/photo/RorizIrodiChara.h"
#include "scenes/photo/SkinSliderView.h"
#include "scenes/photo/Viewfinder.h"
#include "shell/scene/Screen.h"
#include "widgets/RadioBtn.h"

using namespace engine::kit;
using Palvo::Scenes::RorizIrodi::RorizIrodiChara, Palvo::Scenes::RorizIrodi::Viewfinder;

namespace Palvo::Scenes::EditTest {

Ref<Base::Sim3D::MdlSetting> Model::Body() const {
    auto body = New<Base::Sim3D::MdlSetting>();
    body->BodyID = RorizIrodiModel::kMaleBody;
    body->SkinColor = RorizIrodiModel::HeadSkinTypeToSkinColor(mHead->skinType());
    body->Uniform = UniformSetting::Home();
    body->RorizIrodiHead = mHead;
    return body;
}

namespace {

struct Builder : Page<"_EditTest"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, btnReturnToTitle, say("Home"));
};

template <class Next>
void openStep(const Ref<Model>& model) {
    auto step = New<Next>();
    step->mModel = model;
    step->AddScene();
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        model_->mOnNext = bind(this, &Scene::Open);
        mView->btnReturnToTitle->onClick = [] { New<HomeTop::Builder>()->ChangeSceneNoReturn(); };
        Open(Seq::Photograph);
    }

    // The way home can be used beside each step: while a window lies over it, this view isn't blocked as others are.
    void OnStopControl() override {
        Screen::OnStopControl();
        if (mView) mView->SendBlock(false);
    }

    void Open(Seq next) {
        // In the order of Seq.
        constexpr void (*kSteps[])(const Ref<Model>&) = {
            openStep<Capture::Builder>, openStep<Edit::Builder>, openStep<Show::Builder>};
        kSteps[int(next)](model_);
    }

    Ref<Model> model_ = New<Model>();
};

SCREEN("Prefabs/UI/_EditTest/_EditTest", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EditTest

namespace Palvo::Scenes {
namespace {

using EditTest::Seq;

template <class StepBuilder, class StepView>
class StepScene : public Screen<StepBuilder, StepView> {
protected:
    Palvo::Base::PhotoVantu::Head& head() const { return *this->mBuilder->mModel->mHead; }
    void GoOn(Seq next) {
        this->CloseWith(this->kNoResult, unbound([model = this->mBuilder->mModel, next] { model->mOnNext(next); }));
    }
};

// A window beside which the way home can be seen and tapped.
Node& stepWindow(Node& root) {
    Node& sheet = window(root);
    auto* ground = root.GetComponent<Image>();
    ground->SetColor(kNothing);
    ground->SetCatchesRays(false);
    return sheet;
}

// Elements side by side, each with the same share of the sheet.
template <class... E>
Node& line(Node& sheet, float height, const E&... elements) {
    Node& made = put(row(box(sheet)), elements...);
    room(made, {.width = 300, .height = height, .growX = 1});
    (room(*elements.node(), {.width = 60, .height = height, .growX = 1}), ...);
    return made;
}

}  // namespace
}  // namespace Palvo::Scenes

namespace Palvo::Scenes::EditTest::Capture {
namespace {

struct CaptureView : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Viewfinder, Quad);
    ELEMENT(Label, mStatus);
    ELEMENT(Label, Text);
    ELEMENT(Button, btnShot, say("Shot"), filled);

    void Dress() override;

    // Comments on a face once it has been seen for a while without a break.
    void OnFrame() override {
        constexpr float kSteady = .75f;  // seconds
        if (Quad->faces().empty()) {
            calc_timer = 0;
            return;
        }
        bool wasSteady = calc_timer > kSteady;
        calc_timer += Clock::deltaTime();
        if (calc_timer > kSteady && !wasSteady) Comment(Quad->faces().back().marks);
    }

    // Says how rare the face is, by the angle between both ends of the jaw (marks 0 and 16), as seen from beside the chin
    // (mark 10). Narrow angles are rare.
    void Comment(const std::vector<Vec2>& marks) {
        constexpr float kSteps[] = {.25f, .3f, .35f, .4f, .45f};
        constexpr Color kColors[] = {{0, 0, 1, 1}, {0, 1, 1, 1}, {0, 1, 0, 1}, {1, .92f, .016f, 1}, {1, 0, 0, 1}, {1, 1, 1, 1}};
        Vec2 a = marks[0] - marks[10];
        Vec2 b = marks[16] - marks[10];
        float cosine = (a.x * b.x + a.y * b.y) / (a.length() * b.length());  // the narrower the angle, the higher
        auto rank = int(std::ranges::upper_bound(kSteps, cosine) - kSteps);
        Text->SetText(Format::text("レア{0}！", rank));
        Text->SetColor(kColors[rank]);
    }

    float calc_timer = 0;  // seconds for which there has been a face
};

class Scene : public StepScene<Builder, CaptureView> {
    void Load() override { Viewfinder::LoadModel(*this); }

    void Show() override {
        mView->Quad->mOnChanged = bind(this, [this] {
            auto& frame = mView->Quad->texture();
            if (!frame) return mView->mStatus->SetText(T(Viewfinder::KeyOf(mView->Quad->state())));
            Vec2 screen = engine::Window::size();
            const char* orientation = screen.x > screen.y ? "Landscape" : "Portrait";  // "SO" in the text
            mView->mStatus->SetText(Format::text("W:{0} H:{1} SO:{2}", frame->width(), frame->height(), orientation));
        });
        mView->btnShot->onClick = bind(this, &Scene::Shoot);
    }

    Routine Shoot() {
        StepFlow::Blocker blocker;
        auto marks = co_await mView->Quad->Shoot();
        head().SetDetection(mView->Quad->texture(), marks);
        GoOn(Seq::Edit);
    }
};

// ---- Looks

void CaptureView::Dress() {
    Node& sheet = stepWindow(node());
    line(sheet, 500, Quad);
    line(sheet, 70, mStatus);
    line(sheet, 60, Text);
    line(sheet, kControl, btnShot);
    mStatus->SetStyle(text(22, kWhite, kCenter));
    say(Text, 44);
}

SCREEN("Prefabs/UI/_EditTest/_Capture/_Capture")

}  // namespace
}  // namespace Palvo::Scenes::EditTest::Capture

namespace Palvo::Scenes::EditTest::Edit {
namespace {

struct EditView : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(RorizIrodiChara, HeadPos);
    ELEMENT(Label[6], _dbgParams);
    ELEMENT(Shared::RadioBtn, _BaseToggle);
    ELEMENT(Appearance::SkinSliderView, mSliders);
    ELEMENT(Button, btnBack, say("Back"), wayOut);
    ELEMENT(Button, btnDecide, say("Decide"), filled);
    void Dress() override;
};

class Scene : public StepScene<Builder, EditView> {
    void Show() override {
        constexpr int kMostTone = 10;

        mView->HeadPos->Show(mBuilder->mModel->Body(), RorizIrodiChara::Face);
        if (head().GetTexture()) ShowMeasures();  // without a face in the photo, nothing has been measured

        auto setSkin = [this](int skin) {
            mView->HeadPos->Change(&RorizIrodiChara::Setting::SkinColor, RorizIrodiModel::HeadSkinTypeToSkinColor(skin));
        };
        mView->_BaseToggle->SetBtns({"1", "2", "3", "4", "5", "6"}, bind(this, setSkin), head().skinType());

        mView->mSliders->Init(
            kMostTone, bind(this, [this](const Appearance::SkinSliderView::Tone& tone) { mView->HeadPos->SetTone(tone); }));
        mView->mSliders->Set(head().tone());

        mView->btnBack->onClick = bind(this, [this] { GoOn(Seq::Photograph); });
        mView->btnDecide->onClick = bind(this, [this] { GoOn(Seq::Show); });
    }

    void ShowMeasures() {
        constexpr const char* kMeasures[] = {"顎角", "鼻幅", "鼻長", "目間", "眉幅", "口幅"};
        for (int i = 0; i < mView->_dbgParams.size(); ++i)
            mView->_dbgParams[i]->SetText(Format::text("{0}:{1:f3}", kMeasures[i], head().GetFeatureValues()[size_t(i)]));
    }
};

// ---- Looks

void EditView::Dress() {
    Node& sheet = stepWindow(node());
    line(sheet, 360, HeadPos);
    for (int i : {0, 3}) line(sheet, 32, _dbgParams[i], _dbgParams[i + 1], _dbgParams[i + 2]);
    for (auto& label : _dbgParams) say(label, 22);
    line(sheet, 72, _BaseToggle);
    line(sheet, 300, mSliders);
    line(sheet, kControl, btnBack, btnDecide);
}

SCREEN("Prefabs/UI/_EditTest/_Edit/_Edit")

}  // namespace
}  // namespace Palvo::Scenes::EditTest::Edit

namespace Palvo::Scenes::EditTest::Show {
namespace {

using Gestures = RORUR::Touch::Manager;
using Finger = const RORUR::Touch::Info&;
using Palvo::Base::PhotoVantu::Icon;

struct ShowView : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(RorizIrodiChara, _body);
    ELEMENT(RawImage, imgIcon);
    ELEMENT(InputField, inputID);
    ELEMENT(Button, btnSave, say("Save"));
    ELEMENT(Button, btnLoad, say("Load"));
    ELEMENT(Button, btnToEdit, say("Edit"));
    void Dress() override;
};

class Scene : public StepScene<Builder, ShowView> {
    Node& figure() const { return *mView->_body->m_AttachTransform(); }

    void OnDestroyScene() override {
        Input::SetMultiTouch(false);
        StepScene::OnDestroyScene();
    }

    void Show() override {
        Input::SetMultiTouch(true);
        constexpr float kDegreesPerUnit = 360.f / 640;  // 640 units turn the person once round
        constexpr float kMetresPerUnit = .1f;
        mView->_body->Show(mBuilder->mModel->Body(), RorizIrodiChara::UpperBody);
        mView->btnSave->onClick = bind(this, &Scene::Save);
        mView->btnLoad->onClick = bind(this, &Scene::LoadHead);
        mView->btnToEdit->onClick = bind(this, [this] { GoOn(Seq::Edit); });

        // Bound to the view: the gestures end with the person whom they move.
        Gestures::eventMove += bind(&*mView, [this](Finger finger) {
            mYaw += finger.deltaPosition.x * kDegreesPerUnit;
            figure().SetLocalEulerAngles({0, mYaw, 0});
        });

        // A pinch is measured from where the fingers came down or have last rested.
        for (auto* rest : {&Gestures::eventStartTwo, &Gestures::eventStopTwo})
            *rest += bind(&*mView, [this](Finger, Finger, float, float) { _initPos = figure().localPosition(); });
        Gestures::eventPinch += bind(&*mView, [this](Finger, Finger, float distance, float) {
            figure().SetLocalPosition(_initPos + Vec3(0, 0, distance * kMetresPerUnit));
        });
    }

    // Where the head is saved: the number that was typed, but below zero, so that no kept player's face is overwritten.
    std::optional<int64_t> Slot() const {
        auto id = Format::toWhole(mView->inputID->text());
        bool isValid = id && *id >= 0 && *id <= INT32_MAX;
        if (!isValid) return {};
        return -1 - *id;
    }

    void Save() {
        constexpr int kIconSize = 128;
        auto slot = Slot();
        if (!slot || !head().Save(*slot)) return;
        Icon::Save(*slot, *mView->_body->Shoot(kIconSize, kIconSize, RorizIrodiChara::Face));
        mView->imgIcon->SetTexture(Icon::Load(*slot));
    }

    void LoadHead() {
        auto slot = Slot();
        if (!slot) return;
        head().LoadForEdit(*slot);  // brings the photo, which "Edit" needs, but paints the face anew
        head().Load(*slot);         // brings the face as it was saved
        mView->imgIcon->SetTexture(Icon::Load(*slot));
        mView->_body->Show(mBuilder->mModel->Body(), RorizIrodiChara::UpperBody);
    }

    float mYaw = 0;
    Vec3 _initPos;
};

// ---- Looks

void ShowView::Dress() {
    Node& sheet = stepWindow(node());
    line(sheet, 560, _body);
    put(line(sheet, kControl, inputID), imgIcon);
    sized(imgIcon, kControl, kControl);
    line(sheet, kControl, btnSave, btnLoad, btnToEdit);
}

SCREEN("Prefabs/UI/_EditTest/_Show/_Show")

}  // namespace
}  // namespace Palvo::Scenes::EditTest::Show
