#pragma once

#include "engine/Callback.h"
#include "model/open/Page.h"

namespace engine { class Texture; }
namespace Palvo { class AthleteDevModel; class UniformSetting; }
namespace Palvo::Base::Sim3D { struct MdlSetting; }
namespace Palvo::HttpRequest { struct SSvPlayerDetail; }

// Windows that tell one thing about a player.
namespace Palvo::Scenes {

using PlayerRef = Ref<HttpRequest::SSvPlayerDetail>;

// What his parameters are made of.
namespace PlayerDetail::Parameter { struct Builder : Overlay<"PlayerDetail.Parameter"> { PlayerRef mDetail; }; }

// When his play style bursts, and how much that brings.
namespace PlayerDetailAbilityBurst { struct Builder : Overlay<"PlayerDetailAbilityBurst"> { PlayerRef mDetail; }; }

// All about one player, on three pages.
namespace PlayerDetailTop {
struct Builder : Page<"PlayerDetailTop"> {
    PlayerRef mDetail;
    Ref<UniformSetting> mUniformSetting;                         // that he wears; or the default kit
    bool mOwnPlayer = true, mIsShowSalary = true;
    Callback<const PlayerRef&> mOwnPlayerDetailKeyLockCb;        // he has been locked, or is free again
};
}  // namespace PlayerDetailTop

// A player as large as the screen, from all sides.
namespace PlayerZoom {
struct Builder : Page<"PlayerZoom"> {
    PlayerRef mDetail;
    Ref<Base::Sim3D::MdlSetting> mMdlSetting;
    Ref<engine::Texture> mRorizIrodiPlayerTex;                   // the face of one who was made from a photo
    Callback<> mCloseCb;
};
}  // namespace PlayerZoom

// Makes a player better at all that he can do: what comes of it, what it costs, and the result. The caller hears of a change
// by the model's observers.
namespace Rely {
namespace AbilityCheck {
struct Builder : Overlay<"Rely.AbilityCheck"> {
    Ref<AthleteDevModel> mModel;
    bool mUseCustomSetting = false;                      // up to which level
};
}  // namespace AbilityCheck
namespace ResourceCheck {
struct Builder : Overlay<"Rely.ResourceCheck"> {
    Ref<AthleteDevModel> mModel;
    int mEnhanceType = 0, mSpecificLevel = 0;            // as in AthleteDevModel
    Callback<> mClosed;
};
}  // namespace ResourceCheck
namespace Result {
struct Builder : Overlay<"Rely.Result"> {
    PlayerRef mAfterDetail;
    Ref<UniformSetting> mUniformSetting;
};
}  // namespace Result
}  // namespace Rely

}  // namespace Palvo::Scenes
