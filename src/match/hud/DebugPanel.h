#pragma once

#include "match/hud/Behaviour.h"
#include "matchcore/DebugSeExtensions.h"

// Tells developers which match this is, and what its sound does. It is there only when it has been asked for.
class MatchUIDebugPanel : public MatchUIBehaviour {
public:
    static inline bool m_match_dbg_sound_draw = false;  // whether it tells of the sound; it always tells which match this is

    void DrawTxtRandomSvSeed(int64_t seed);                           // the seed of the match, which the panel calls its log id
    void DrawTxtControl(float cheer, float excite, float situation);  // a negative value leaves its line as it is
    void DrawTxtSePlaying(int se_id);
    void DrawTxtSePlayingForChant(int se_id);
    Routine WaitAndShowTxt(String show_text);  // for a second
    void SetRandSeedOnOff();
    void SetInputCheerOnOff();
    void SetTopCamMode(bool is_top_mode) { btnCameraChangeTop->SetActive(is_top_mode); }
    void Dress() override;

    ELEMENT(InputField, InputFieldCheer);  // how loud the crowd is, 0 to 1
    ELEMENT(Button, btnCameraChangeTop, text("match_debug_top_camera"));

    ELEMENT(Button, m_btn_seed);
    ELEMENT(Button, m_btn_cheer);

protected:
    ELEMENT(Label, m_txt_sv_randomseed);
    ELEMENT(Label, m_txt_se_control);
    ELEMENT(Label, m_txt_se_camera);
    ELEMENT(Label, m_txt_se_playing);
    ELEMENT(Label, m_txt_system);

private:
    Routine record(String name, float length);  // lists a sound, and greys its name when it is over
    void UpdateSeTxtDraw();

    std::vector<DebugSeExtensions::SePlayInfo> m_se_list;  // the newest last
    int mPlayed = 0;                                       // how many sounds there have been so far
    String m_se_control_string[3];
};
