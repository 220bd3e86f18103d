// Leads step by step through the looks, names and country of a photo player.
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "chara3d/PhotoHead.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/open/Development.h"
#include "model/open/Dialog.h"
#include "scenes/gacha/StageSequence.h"
#include "scenes/photo/AppearanceProfile.h"
#include "scenes/photo/AppearanceView.h"
#include "scenes/photo/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Afterimage.h"

namespace Palvo::Scenes::RorizIrodiAppearanceMenu {
namespace {

using namespace RorizIrodi;
using namespace HttpRequest;
using namespace HttpRequest::Rorizirodi;
using Appearance::AppearanceView;

// The last two are a side path from the profile.
enum Step { SkinColor, Hair, HairColor, HairAcce, Profile, Confirmation, Region, Country };
constexpr int kMainSteps = Region;  // those before the side path

// Pictures of him, in pixels: his icon, and the one for the scene in which a new player is revealed.
constexpr int kIconSize = 128;
constexpr int kRevealWidth = 170, kRevealHeight = 200;

// One row for each Step, in their order.
constexpr struct {
    std::optional<AppearanceView::State> editor;   // what is chosen from a list; none in the other steps
    std::optional<RorizIrodiChara::Frame> camera;  // how much of him is seen; none while there is no stage
} kSteps[] = {
    {AppearanceView::Skin, RorizIrodiChara::Face},
    {AppearanceView::SexAndHair, RorizIrodiChara::Face},
    {AppearanceView::HairColor, RorizIrodiChara::Head},
    {AppearanceView::Accessory, RorizIrodiChara::Head},
    {std::nullopt, std::nullopt},
    {std::nullopt, RorizIrodiChara::WholeBody},
    {AppearanceView::Region},
    {AppearanceView::Country},
};

// A step, in the row above the stage. A tap leads there.
struct SeqBtn : Component, OwnLook {
    ELEMENT(Button, mTgl, say(""));
    ELEMENT(Label, mNumTxt);
    ELEMENT(Label, mLblTxt);

    void Dress() override;

    void Set(const String& number, const String& label, bool isOn) {
        using namespace engine::kit;
        mTgl.node()->GetComponent<Image>()->SetColor(isOn ? kGold : kDeep);
        mNumTxt->SetActive(!number.empty());
        mNumTxt->SetText(number);
        mLblTxt->SetText(label);
        for (auto* words : {mNumTxt.get(), mLblTxt.get()}) words->SetColor(isOn ? kInk : kWhite);
    }
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(SeqBtn[kMainSteps], mSeqBtns);
    ELEMENT(RorizIrodiChara, mChara);
    ELEMENT(Node, mCountryObj);
    ELEMENT(RawImage, mSelectFlag);
    ELEMENT(AppearanceView, mAppearanceView);
    ELEMENT(AppearanceProfile, mAppearanceProfile);
    ELEMENT(AppearanceComfirm, mAppearanceComfirm);
    ELEMENT(Node, mSpace);  // keeps the buttons at the bottom while there is no stage
    ELEMENT(Button, mBackBtn, text("appearance_menu_back"), wayOut);
    ELEMENT(Button, mNextBtn, filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    RorizIrodiModel& Model() const { return *mBuilder->mModel; }
    bool IsAdjust() const { return mBuilder->mEditMode == EditMode::Adjust; }  // whether a kept player is changed; else he is new

    void Load() override {
        if (!IsAdjust()) Model().Player->country = Context::GetCountryDef();  // a proposal
        mSetting = RorizIrodiChara::AbLoad(*this, Model(), Palvo::Base::Sim3D::MotionBundleType::Common);
        AddJobLoadSe(kSounds);
    }

    void Show() override {
        mView->mChara->Show(mSetting, *kSteps[SkinColor].camera);
        mView->mChara->AttachRotation();
        mView->mChara->eventAbLoadError = bind(this, &Scene::OnAbLoadError);

        bool canChangeSex = !IsAdjust();
        mView->mAppearanceView->Init(*mView->mChara, *mView->mSelectFlag, canChangeSex);
        mView->mAppearanceProfile->OnClickedChangeNationalityCallback = bind(this, [this] { GoTo(Region); });
        mView->mNextBtn->onClick = bind(this, &Scene::OnClickNext);
        mView->mBackBtn->onClick = bind(this, [this] { GoTo(mStep == Region ? Profile : stepBeside(kBack)); });
        ShowStep(SkinColor);
    }

    Routine OnAbLoadError() {
        co_await Tell(T("rorizirodi_dialog_error_ab_load"));
        mView->mAppearanceView->Refresh();
    }

    // ---- Steps

    static constexpr int kBack = -1, kForward = 1;
    // Passes over the profile of a player who has been kept: his names and his country can't be changed any more.
    Step stepBeside(int way) const {
        int step = mStep + way;
        if (IsAdjust() && step == Profile) step += way;
        return Step(step);
    }

    void OnClickNext() {
        if (mStep == Confirmation) {
            mView->StartRoutine(IsAdjust() ? DecideAdjust() : DecideCreate());
            return;
        }
        if (mStep == Country) Model().Player->country = mView->mAppearanceView->SelectedCountry();
        GoTo(mStep == Country ? Profile : stepBeside(kForward));
    }

    void GoTo(Step step) {
        DaskExtensions::DissolveScreen();
        ShowStep(step);
    }

    void ShowStep(Step step) {
        mStep = step;
        auto& [editor, camera] = kSteps[step];
        ShowStepButtons();
        mView->mChara->SetActive(camera.has_value());
        mView->mCountryObj->SetActive(step >= Region);
        mView->mAppearanceView->SetActive(editor.has_value());
        mView->mAppearanceProfile->SetActive(step == Profile);
        mView->mSpace->SetActive(step == Profile);
        mView->mAppearanceComfirm->SetActive(step == Confirmation);
        mView->mBackBtn->SetActive(step != SkinColor);
        mView->mNextBtn->SetText(T(step == Confirmation || step == Country ? "appearance_menu_decide" : "appearance_menu_next"));

        if (camera) mView->mChara->SwitchCamera(*camera);
        if (editor) mView->mAppearanceView->UpdateContents(*editor, Model().Player->country);
        if (step == Profile) mView->mAppearanceProfile->Build(Model().Player);
        if (step != Confirmation) return;
        PlayCue(kConfirm);
        mView->mAppearanceComfirm->Show(*Model().Player);
    }

    // The side path has two buttons of its own, which take the place of the others.
    void ShowStepButtons() {
        bool isMain = mStep < Region;
        for (int i = 0; i < kMainSteps; ++i) {
            SeqBtn& button = *mView->mSeqBtns[i];
            int step = isMain ? i : Region + i;
            button.SetActive(step <= Country);
            if (step > Country) continue;

            // "STEP 1" to "STEP 5" lead to the confirmation, which has no number itself.
            String number = step == Confirmation ? String("") : T(Format::text("appearance_menu_idx_{0}", i + 1));
            const char* name = isMain ? "appearance_menu_name_{0}" : "appearance_menu_nationality_name_{0}";
            button.Set(number, T(Format::text(name, i + 1)), step == mStep);
            button.mTgl->SetInteractable(step != Profile || !IsAdjust());
            button.mTgl->onClick = bind(this, [this, step] {
                if (step != mStep) GoTo(Step(step));
            });
        }
    }

    // ---- Deciding

    // The player with the looks that he has on the stage.
    Ref<SSvPlayerDetail> Styled() const {
        auto player = clone(Model().Player);
        auto& tone = Model().Head->tone();
        player->body_id = mSetting->BodyID;
        player->hair_id = mSetting->HairID;
        player->hair_color = mSetting->HairColor;
        player->skin_color = mSetting->SkinColor;
        player->acce_id = mSetting->AcceID;
        player->skin_bri = float(tone.brightness);
        player->skin_con = float(tone.contrast);
        player->skin_hue = float(tone.hue);
        player->skin_chr = float(tone.saturation);
        return player;
    }

    // He wears a plain shirt on his icon, since the icon stays the same when the club changes its kit.
    Routine TakeIcon() {
        constexpr bool kIsHome = true;
        auto plain = New<UniformSetting>(kIsHome);
        co_await mView->mChara->TakePhotoForFace(plain, kIconSize, kIconSize, &Model().IconTex);
    }

    Routine DecideCreate() {
        auto player = Model().Player;
        if (player->name.empty() || player->s_name.empty()) {
            co_await Tell(
                player->name.empty() ? T("rorizirodi_dialog_warn_space_name") : T("rorizirodi_dialog_warn_space_short_name"));
            co_return GoTo(Profile);
        }
        auto request = MakeRequest<RorizirodiPlayerCreateCheckRequest>(*Styled());
        // The server may refuse his names, which the user then changes.
        auto reply = co_await Job(request, {.onError = [this] { GoTo(Profile); }, .stays = true});
        if (!reply->rorizirodi_player) co_return QuickDialog(T("take_photo_error_reply"));
        if (!co_await Confirm(Dialog::ArgumentType1(T("rorizirodi_dialog_text_not_change_setting")))) co_return;

        Model().Player = reply->rorizirodi_player;
        Model().GuideSNS = reply->guide;
        auto kit = Model().mUniformSettingGroup.GetDefaultOrGk(Model().Player->pd_id);
        co_await mView->mChara->TakePhotoForFace(kit, kRevealWidth, kRevealHeight, &Model().GachaTex);
        co_await TakeIcon();
        Reveal();
    }

    void Reveal() {
        auto result = New<HumanRsrc::SSvGachaResult>();
        result->result_list = {New<HumanRsrc::SSvGachaPrizeResult>()};
        result->result_list[0]->player = Model().Player;
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        hub->mUniformSettingGroup = Model().mUniformSettingGroup;
        hub->mRorizIrodiModel = mBuilder->mModel;
        hub->mDisableLockForce = true;  // the server doesn't know him yet
        auto& staging = GachaTop::GachaStageSequence::Create();
        staging.mRorizIrodiPlayerTex = Model().GachaTex;

        constexpr auto kNoStory = nullptr;
        constexpr bool kOpensScoutListFirst = true;
        auto openHub = unbound([hub] { hub->ChangeSceneNoReturn(); });
        staging.StartFlow(result, kNoStory, openHub, !kOpensScoutListFirst, Model().mUniformSettingGroup);
    }

    // Asks first: after a Cancel, the server must not have another skin than the stored face.
    Routine DecideAdjust() {
        if (!co_await Confirm(T("rorizirodi_dialog_text_appearance_adjust"))) co_return;
        auto he = Styled();
        co_await Job(RorizirodiPlayerEditRequest::Create({.uniq_id = he->uniq_id,
            .hair_id = he->hair_id,
            .hair_color = he->hair_color,
            .skin_color = he->skin_color,
            .acce_id = he->acce_id,
            .skin_bri = he->skin_bri,
            .skin_con = he->skin_con,
            .skin_hue = he->skin_hue,
            .skin_chr = he->skin_chr}));
        co_await TakeIcon();
        co_await SaveFace(mBuilder->mModel, unbound([model = mBuilder->mModel] { BackToList(model); }));
    }

    void OnBack2PreviousScene() override { mView->StartRoutine(Quit()); }

    Routine Quit() {
        const char* question =
            IsAdjust() ? "rorizirodi_dialog_text_ask_confirm_quit_1" : "rorizirodi_dialog_text_ask_confirm_quit_2";
        if (!co_await AskToQuit(question)) co_return;
        if (IsAdjust()) BackToList(mBuilder->mModel);
        else BackToTop(mBuilder->mModel);
    }

    Ref<RorizIrodiChara::Setting> mSetting;
    Step mStep = SkinColor;
};

// ---- Looks

void SeqBtn::Dress() {
    using namespace engine::kit;
    mTgl.node()->Fill();
    mTgl.node()->GetComponent<Image>()->SetShape({.radius = kRound});
    mTgl->label()->SetActive(false);
    Node& words = put(column(stretched(*mTgl.node(), "Words"), {.top = 4, .bottom = 6, .x = 4}, 0, kCenter), mNumTxt, mLblTxt);
    words.AddComponent<LayoutElement>()->SetIgnoreLayout(true);  // a button would put them into its row
    say(mNumTxt, 20);
    say(mLblTxt, 22);
    room(*mNumTxt.node(), {.width = 60, .height = 28, .growX = 1});
    room(*mLblTxt.node(), {.width = 60, .height = 32, .growX = 1});
}

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());

    Node& steps = row(box(all), {}, 6);
    room(steps, {.width = 300, .height = 76, .growX = 1, .growY = 0});
    for (auto& step : mSeqBtns) {
        put(steps, step);
        room(*step.node(), {.width = 60, .height = 76, .minWidth = 60, .minHeight = 76, .growX = 1});
    }

    put(all, mChara, mCountryObj, mAppearanceView, mAppearanceProfile, mAppearanceComfirm, mSpace);
    room(*mChara.node(), {.width = 300, .height = 200, .growX = 1, .growY = 1});
    room(put(*mCountryObj.node(), mSelectFlag), {.width = 300, .height = 340, .growX = 1, .growY = 1});
    pin(*mSelectFlag.node(), {.5f, .5f}, {510, 340});

    for (Node* panel : {mAppearanceView.node(), mAppearanceProfile.node(), mAppearanceComfirm.node()})
        room(*panel, {.width = 300, .growX = 1, .growY = 0});
    room(*mSpace.node(), {.width = 300, .height = 0, .growX = 1, .growY = 1});

    Node& ways = row(box(all), {}, kGap);
    room(ways, {.width = 300, .height = kControl, .growX = 1, .growY = 0});
    // The way back keeps its place where there is none, so that the other button never moves under the finger.
    Node& back = row(box(ways));
    put(back, mBackBtn);
    put(ways, mNextBtn);
    room(back, {.width = 220, .height = kControl, .minWidth = 220});
    sized(mBackBtn, 220, kControl);
    room(*mNextBtn.node(), {.width = 220, .height = kControl, .growX = 1});
}

SCREEN("Prefabs/RorizIrodi/photo_vanto_appearance_menu_merge", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::RorizIrodiAppearanceMenu
