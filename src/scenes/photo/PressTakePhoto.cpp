// A new photo player meets the press: he poses, and the picture can be posted.
#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/ui/Kit.h"
#include "framework/ab/Manager.h"
#include "model/Context.h"
#include "scenes/photo/Flow.h"
#include "scenes/photo/RorizIrodiChara.h"
#include "scenes/photo/Shutter.h"
#include "shell/Share.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::PressTakePhoto {
namespace {

using namespace RorizIrodi;
using HttpRequest::Rorizirodi::RorizirodiPostSNSRequest;

constexpr const char* kJingles = "se_personnel";
constexpr int kJingle = 18;

// The picture that is posted. It shows a person's face, so it is on the disk no longer than the post needs it.
struct TemporaryPicture {
    // An empty PNG or a failed write doesn't throw here but leaves isWritten false, which the
    // caller must check before it uses the path. An empty PNG is not written at all.
    explicit TemporaryPicture(engine::Texture& picture) {
        String time = DateTime::local(Clock::wallMilliseconds()).text("yyyyMMddHHmmss");
        path = files::cacheFolder() + "/tmp" + std::string(time) + ".png";
        std::string png = engine::Graphics::png(picture);
        isWritten = !png.empty() && files::write(path, png);
    }
    // Runs whether or not the file was written. In OnClickShot() the object is a local of the
    // routine, so the file outlasts the waits there and is removed when the routine ends or is
    // destroyed.
    ~TemporaryPicture() { files::remove(path); }
    std::string path;
    bool isWritten;
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(RorizIrodiChara, mViewport);
    ELEMENT(Shutter, mShutter);
    void Dress() override;
};

// Allows one shot: the button is disabled on the click and not enabled again. After the shot, and
// after an agreed Quit(), the screen is left through Leave().
class Scene : public Screen<Builder, View> {
    // The name depends on the player's rarity. Load() requests the bundle and Show() reads the
    // picture by this same name, so the model's player must be set before and must not change
    // between the two.
    String BgName() const { return AbName::Rorizirodi::PressTakePhoto::BG(mBuilder->mModel->Player->rarity); }

    void Load() override {
        mSetting = RorizIrodiChara::AbLoad(*this, *mBuilder->mModel, Palvo::Base::Sim3D::MotionBundleType::Common);
        AddJob(BgName());
        SetSceneBG(BgName());
        AddJobLoadBgmNPlay(AbName::Rorizirodi::BGM::PressTakePhoto);
        AddJobLoadSe(kJingles);
        AddJobLoadSe(kSounds);
    }

    void Show() override {
        RorizIrodiChara& stage = *mView->mViewport;
        stage.SetBackground(RORUR::Ab::Manager::LoadAsset<engine::Texture>(BgName()));
        stage.Show(mSetting, RorizIrodiChara::FromKnees);
        EventListener::Get(stage.node()).mOnClick = bind(this, [this] { mView->mViewport->Chara().SetRandomMotion(); });
        mView->mShutter->mDescription->SetText(T("take_photo_press_message"));
        mView->mShutter->mBtnChangeCamera->SetActive(false);
        mView->mShutter->mBtnShot->onClick = bind(this, &Scene::OnClickShot);
        Sound::PalvoSound::Play(kJingles, kJingle);
    }

    Routine OnClickShot() {
        // Set before the first wait, so the back key is ignored from the click until the user has
        // decided about the post.
        mIsClickedShot = true;
        mView->mShutter->mBtnShot->SetInteractable(false);
        PlayCue(kShutter);
        // Taken before the wait, so the picture shows the pose at the click and not a later one.
        TemporaryPicture picture(*mView->mViewport->TakePhotoForPress());

        co_await StepFlow::WaitByTimer(1);                        // until the shutter has been heard
        // Shared with the callback, which isn't bound to the scene and may outlive this routine.
        // The optional tells "not decided yet" from a refusal, which a plain bool couldn't do.
        auto isPosted = std::make_shared<std::optional<bool>>();  // none until the user has decided
        if (picture.isWritten) {
            Palvo::Base::Twitter::Tweet::Execute(unbound([isPosted](bool answer) { *isPosted = answer; }),
                mBuilder->mModel->ReviewComment, Context::GetRorizirodiHashTags(), picture.path);
            co_await until([isPosted] { return isPosted->has_value(); });
        } else {
            co_await Tell(T("take_photo_press_error_save"));
        }

        mIsClickedShot = false;
        // A refusal gives false, and a picture that couldn't be written leaves the value empty,
        // which counts as false too. Neither is reported to the server.
        if (isPosted->value_or(false)) ReportPost();
        else Leave();
    }

    // A refusal must not lead home: the player isn't kept yet.
    void ReportPost() {
        // Points are announced only if is_add is 1, and the screen is left when that dialog
        // closes. Without a reward, or after an error, it is left at once.
        auto reward = [this](auto reply) {
            if (reply->is_add != 1) return Leave();
            QuickDialog(T("take_photo_press_add_pt", reply->old_photo_en, reply->new_photo_en), bind(this, &Scene::Leave));
        };
        AddIndependentJob(RorizirodiPostSNSRequest::Create(), reward, {.onError = [this] { Leave(); }, .stays = true});
    }

    // The back key only starts the question; the screen closes if the user agrees.
    void OnBack2PreviousScene() override {
        if (!mIsClickedShot) mView->StartRoutine(Quit());
    }

    Routine Quit() {
        if (co_await AskToQuit("take_photo_press_close_comfirm")) Leave();
    }

    // Calls the base version by its full name. An unqualified call would reach the override above
    // and ask the question again.
    void Leave() { Screen::OnBack2PreviousScene(); }

    Ref<RorizIrodiChara::Setting> mSetting;
    bool mIsClickedShot = false;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    put(page(node()), mViewport, mShutter);
    // The stage takes the spare height, while the shutter below it has growY 0.
    // TakePhotoForPress() shoots at the size of the stage, so this layout also decides the size of
    // the picture.
    room(*mViewport.node(), {.width = 300, .height = 300, .growX = 1, .growY = 1});
    room(*mShutter.node(), {.width = 300, .growX = 1, .growY = 0});
}

SCREEN("Prefabs/RorizIrodi/photo_vanto_press", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::PressTakePhoto
