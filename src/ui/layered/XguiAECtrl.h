#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/Map.h"
#include "ui/layered/AEImage.h"

// Plays a moving picture by the names of its parts.
class XguiAECtrl : public RUZoro3::AEImage {
public:
    enum AmimeType : int { START, LOOP, END, START_SUB, LOOP_SUB, END_SUB, MAX };  // …_SUB is a second one of its kind
    struct AnimeParam {
        AmimeType type;
        float start, end;  // seconds
        bool loop;
    };
    Array<AnimeParam> m_AnimeParam;                  // a part without an entry is the whole picture
    Map<String, Ref<RUZoro3::SourceClip>> m_AEList;  // other pictures for the same place

    // `onFinish` is called once the part has come to its end: never if it loops, or if another part is played before. A
    // picture that stands still gets there only after ResumeAnimation().
    void PlayAnimation(AmimeType type, const Callback<>& onFinish = {});
    void PauseAnimation(AmimeType type, const Callback<>& onFinish = {});  // shows the first moment of the animation
    // Shows the moment at `time`, in seconds, from which the animation can go on.
    void PauseAnimation(AmimeType type, float time, const Callback<>& onFinish);
    void PauseAnimationLastFrame(AmimeType type);
    void ResumeAnimation() { playSpeed = 1; }
    void ForceEnd() { SetPlayTime(playOutTime()); }
    bool IsPlaying() const { return !end(); }
    AmimeType GetAnimeType() const { return mType; }

    void Replace(const String& id);  // shows another picture of m_AEList, from the same moment on
    void OnFrame() override;
    void CopyFrom(const Component& other) override;

private:
    AmimeType mType = START;
    Callback<> mOnFinish;
};
