#pragma once

#include "engine/ui/Graphic.h"
#include "ui/layered/PlayEngine.h"

namespace RUZoro3 {

// Plays a moving picture in its node. Touches go through it.
class AEImage : public Graphic {
public:
    bool autoPlay = true, playLoop = true;
    bool IsUnscaledTime = false;  // goes by real time, also while the game's time is slowed down
    float playSpeed = 1;          // below 0 it goes backwards; 0 is a pause
    uint8_t blendingMode = BlendingMode::Normal;

    void SetTexture(const Ref<engine::Texture>& texture) { mTexture = texture; }  // holds all pictures of the clip
    void SetSourceClip(const Ref<SourceClip>& clip);  // takes a copy: changes of the clip stay in this image
    const Ref<SourceClip>& sourceClip() const { return mSource; }
    void SetPlayedSpan(float in, float out);  // it plays between these two moments, in seconds
    float playInTime() const { return mIn; }
    float playOutTime() const { return mOut; }
    float playTime() const { return mTime; }
    void SetPlayTime(float seconds);
    bool end() const { return mEnd; }  // whether it has stopped at the end; never while it loops
    float duration() const;
    float frameRate() const;

    Layer* GetLayer(const String& name) const;
    const LayerTransform* GetLayerTransform(const Layer* layer);       // where the layer is now; nullptr when there is none
    bool SetLayerFootage(const String& layer, const String& footage);  // puts another picture there
    bool SetLayerVisible(const String& layer, bool visible);
    void SetComposition(const Array<Ref<CompItem>>& compositions, const Array<Ref<FootageItem>>& footages);
    void SetDirty() { mDirty = true; }
    void PlayUpdate();  // moves its clock on, once a frame, and renews its picture if anything has changed
    int updateTick() const { return mPictures; }  // how many pictures it has made so far

    void OnFrame() override { PlayUpdate(); }
    void OnLateFrame() override { PlayUpdate(); }  // for what has changed since OnFrame
    void SetColor(Color color) override;
    void Draw(engine::DrawList& list) const override;
    bool Catches(Vec2) const override { return false; }
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;
    void CopyFrom(const Component& other) override;

private:
    CompItem* mainComposition() const;
    void MoveClock();
    void MakePicture();
    Ref<SourceClip> mSource;
    Ref<SourceClip> mClip;  // the copy of mSource that this image plays and may change
    Ref<engine::Texture> mTexture;
    PlayEngine mEngine;
    Rect mArea;  // the size that the node had when the picture was made
    float mTime = 0, mIn = 0;
    float mOut = 3.4028235e38f;  // the greatest number: plays to the end
    int mFrame = -1;             // the frame of the game in which its clock was last moved on
    int mPictures = 0;           // made so far
    bool mDirty = true, mEnd = false;
};

}  // namespace RUZoro3
