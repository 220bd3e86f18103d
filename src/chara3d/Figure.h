#pragma once

#include "engine/space/Mesh.h"
#include "engine/space/Motion.h"

namespace engine {
class Model;
}

namespace Palvo {

class KitMaterials;
enum class STADIUM_SHADER_TYPE : uint8_t;

// A person in space, put together from models that are loaded: a body with a face, hair and an accessory such as glasses.
class Figure : public Component {
public:
    struct Parts {
        // The names of bundles; a part without a name is left out, and so is one that isn't loaded.
        String body, face, hair, acce;
        Ref<engine::Model> head;  // a head that was made from a photo, in place of a face
        bool isGK = false;        // wears gloves
    };
    void Build(const Parts& parts);         // replaces the figure that was there, if any
    void Change(const Parts& parts);        // replaces all but the skeleton, so that the figure goes on moving
    void ChangeHair(const String& bundle);  // all else stays, and goes on moving
    void ChangeAcce(const String& bundle);
    void Adopt(Node& body) { mBody = &body; }  // takes a body that has all parts already
    void Wear(KitMaterials& kit, int number);  // a number below 0 stands for none
    // `face` is for the simple face that is a part of the farthest body. Without a `face`, that one gets `skin`, too.
    void SetSkin(const Ref<Material>& skin, const Ref<Material>& face = nullptr);
    void SetHairColor(int color);  // a number of the palette; 0 leaves the hair as it is
    void SetLight(STADIUM_SHADER_TYPE light);
    void SetGloves(bool isGK);
    void ShowLevel(int level);              // the level of detail; 0 is for the nearest figures
    void KeepLevel(int level, int ofHead);  // shows these levels of the body, and of face and hair; gives up the others

    float alpha() const { return mAlpha; }
    void SetAlpha(float alpha);  // numbers and accessories disappear sooner
    void SetColor(Color color);  // tints all of it

    int level() const { return mLevel; }
    Node* Body() const { return mBody.get(); }
    Node* head() const;  // the bone of the head
    Node* leftHand() const;
    Node* rightHand() const;
    MotionPlayer* bodyMotion() const { return mBodyMotion.get(); }  // nullptr without a body
    MotionPlayer* faceMotion() const { return mFaceMotion.get(); }

private:
    Node* add(const String& bundle, Node* parent);
    void completeBody(const Parts& parts);  // adds all that the head has, and applies what is set for the figure
    void addHair(const String& bundle);
    void addAcce(const String& bundle);
    void matchNewParts();  // new parts get the level of detail and the alpha that the figure has
    float alphaOf(const Material& material, const Node& part) const;
    void fitPhotoHead();
    void putOnHead(Node* face);
    bool isShownAt(const Node& part, int level) const;  // bare hands and gloves: only those that he has now
    template <class F>
    void eachMaterial(F change);
    Handle<Node> mBody, mFace, mHair, mAcce;
    Handle<Node> mSkull;  // gives face, hair and accessory their size; the head bone where the body has none below it
    Handle<MotionPlayer> mBodyMotion, mFaceMotion;
    float mAlpha = 1;
    int mLevel = 0;
    bool mIsGK = false;
};

}  // namespace Palvo
