#pragma once

#include "chara3d/PhotoFace.h"

namespace engine {
class Model;
}

namespace Palvo::Base::PhotoVantu {

// The head of a player that was made from a photo. It is kept on this device only, by the player's unique id.
//
// To make one: SetDetection(), then SetSkinType() and SetTone() as the user likes, and Save().
class Head : public Object {
public:
    static constexpr const char* kMaterial = "mat_face";

    // `marks` are where the jaw, the eyes and so on lie in the photo. False when some are missing.
    bool SetDetection(const Ref<engine::Texture>& photo, const Marks& marks);
    const std::array<float, 6>& GetFeatureValues() const { return mFeatures; }  // the face's proportions, by featureValues()
    int skinType() const { return mSkin; }
    void SetSkinType(int skin);
    const Tone& tone() const { return mTone; }
    void SetTone(const Tone& tone);

    bool Save(int64_t uniqueId);         // when the disk is full, what was stored before stays
    bool Load(int64_t uniqueId);         // the finished head; false when there is none
    bool LoadForEdit(int64_t uniqueId);  // the head with its photo, for another edit; its skin is worked out anew from the photo
    static void Delete(int64_t uniqueId);
    static void DeleteAll();

    const Ref<engine::Model>& GetModel();  // none until a head was made or loaded
    const Ref<engine::Texture>& GetTexture() const { return mTexture; }

private:
    void paint();
    std::array<float, 6> mFeatures{};
    Ref<engine::Texture> mShot;     // the photo, laid on the skin
    Ref<engine::Texture> mTexture;  // the face of the shot, in the skin and the tone that are chosen
    Ref<engine::Mesh> mMesh;
    Ref<engine::Model> mModel;
    int mSkin = 0;
    Tone mTone;
};

// The picture that a photo player has on his cards.
struct Icon {
    static bool Save(int64_t uniqueId, engine::Texture& picture);
    static Ref<engine::Texture> Load(int64_t uniqueId);  // none when he has no picture
};

}  // namespace Palvo::Base::PhotoVantu
