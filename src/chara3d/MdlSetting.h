#pragma once

#include "chara3d/MotionBundle.h"

namespace Palvo {
class UniformSetting;
}
namespace Palvo::HttpRequest {
struct SSvModelInfo;
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
struct SSvZMAgentInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::Base::PhotoVantu {
class Head;
}

namespace Palvo::Base::Sim3D {

// Whom a character shows, what he wears and how he moves. The functions below make one.
struct MdlSetting : Object {
    int BodyID = -1, FaceID = -1, HairID = -1, SkinColor = -1;  // -1 when he has no such part
    int AcceID = 0;                                             // 0: he has no accessory
    int HairColor = 0;                                          // 0: the hair has the colour of its model
    bool IsGK = false;
    bool IsSecretary = false;                       // a secretary's body has its face and hair
    bool HasEditHair = false, HasEditAcce = false;  // whether the user has chosen them for a player who was made from a photo
    Ref<UniformSetting> Uniform;                    // without one, he wears what the model of the body has on
    int UniformNumber = -1;                         // below 1: the shirt has no number
    Ref<PhotoVantu::Head> RorizIrodiHead;           // a head that was made from a photo, in place of a face
    Ref<MotionBundle> Motions = New<MotionBundle>(MotionBundleType::Common);
    Motion DefaultMotion = Motion::Idle;  // what he does when he appears
    int HeadLevel = 0;                    // the level of detail of face and hair; 0 is the finest

    String BodyMdlName() const;  // the name of the bundle; "" for a part that he doesn't have
    String FaceMdlName() const;
    String HairMdlName() const;
    String AcceMdlName() const;
    String SkinMatName() const;
    Array<String> BundleNames() const;  // the bundles of all his parts
};

enum class BodyType : uint8_t { Normal, Tuxedo, Suit };  // Normal: the clothes of the body that he has anyway

Ref<MdlSetting> MdlSettingPlayer(const Ref<HttpRequest::SSvPlayerDetail>& card, const Ref<UniformSetting>& uniform);
Ref<MdlSetting> MdlSettingPlayer(const Ref<HttpRequest::SSvPlayerDetailDisplay>& card, const Ref<UniformSetting>& uniform);
Ref<MdlSetting> MdlSettingPlayer(const Ref<HttpRequest::SSvModelInfo>& model, const Ref<UniformSetting>& uniform);
Ref<MdlSetting> MdlSettingPlayer(const Ref<HttpRequest::SSvModelInfo>& model, BodyType clothes);
// A player with the motions in which he shows what he can do, if he has any.
Ref<MdlSetting> MdlSettingShow(const Ref<HttpRequest::SSvPlayerDetail>& card, const Ref<UniformSetting>& uniform);
// Gives such motions to this player himself, and returns him.
Ref<MdlSetting> WithShowMotions(const Ref<MdlSetting>& player, const Ref<HttpRequest::SSvPlayerDetail>& card);
// A photo-made player with the head that is being edited.
Ref<MdlSetting> MdlSettingRorizIrodi(
    const Ref<HttpRequest::SSvPlayerDetail>& card, const Ref<UniformSetting>& uniform, const Ref<PhotoVantu::Head>& head);
Ref<MdlSetting> MdlSettingManager(int headcoachId);
Ref<MdlSetting> MdlSettingManager(const Ref<HttpRequest::SSvModelInfo>& model);
Ref<MdlSetting> MdlSettingZMAgent(const Ref<HttpRequest::SSvZMAgentInfo>& agent);
inline constexpr int kFirstSecretary = 4000000;
Ref<MdlSetting> MdlSettingSecretary(int modelId = kFirstSecretary, MotionBundleType motions = MotionBundleType::Secretary);
Ref<MdlSetting> MdlSettingDoll(const Ref<UniformSetting>& uniform);  // a figure that shows a kit
Ref<MdlSetting> MdlSettingDramaChara(int skitRoleId, const Ref<UniformSetting>& uniform);

// For a person whose head is small on the screen. Without a graphics card, face and hair are then made of fewer triangles.
Ref<MdlSetting> SeenFromAfar(const Ref<MdlSetting>& person);

}  // namespace Palvo::Base::Sim3D
