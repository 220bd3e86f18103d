#pragma once

#include "engine/Component.h"
#include "match/sound/se_match.h"
#include "matchcore/Codes.h"
#include "model/SceneMode.h"

#include <array>

class MatchUIDebugPanel;

// The sound of a match: the crowd and its chant on fixed channels, effects and cheers on the free ones. Three controls steer
// the crowd: how large it is ("Cheer"), what has just happened ("Excite") and what is at stake ("Situation").
class MatchSoundController : public Component {
public:
    using se_match = Palvo::se_match;
    enum CHANT_ID { CHANT_REPEAT, CHANT_GOAL };
    // The fans' song, the murmur of the idle crowd, and the fans' drum.
    enum FIXED_CHANNEL { FIXED_CHANNEL_CHANT_REPAT, FIXED_CHANNEL_IDLE_1, FIXED_CHANNEL_IDLE_2, FIXED_CHANNEL_BEAT };
    static constexpr int CHANNEL_MAX = 16;
    static int GetMatchSeIdFromEnum(se_match se);  // the id in the cue sheet; -1 when there is no such sound
    static String GetChantSEName(int chant_id);

    // When the match goes on from 3D, `bgm_volume` tells how loud the music was before the match.
    Routine LoadMatchSound(bool from_3d_match, float bgm_volume, int chant_id);
    void UnloadMatchSound(bool to_2d_match);
    void SetCategoryAudience();  // makes the crowd as loud as the options say
    void FadeBgmToChant();
    void InitPlaySE();  // begins with the idle crowd

    int PlaySE(se_match se);  // returns its channel, or -1 when none is free
    // Plays nothing unless `is_realtime`: a replay is silent. With `loop_time`, the sound is stopped after so many seconds.
    // `selector` and `label` pick one of its variants.
    void PlayMatchCheerSE(se_match se, float loop_time, bool is_realtime, const String& selector = {}, const String& label = {});
    void PlayChantGoalSE();
    void JudgeCheerBeat(MTC_MATCH_PHASE phase);  // lets the fans' drum begin, or end for a shoot-out
    void CheerBeatStop();
    Routine FadeOutChant();
    Routine FadeOutChantAndIdle();
    Routine FadeInChantAndIdle();
    void StopSEChannel(int channel);
    void StopAllSE();

    // ---- CrowdControls.cpp: the three controls
    void SetControlCheerByStadium(int stadium_id, int audience_density, int audience_homeaway);
    void SetControlCheerTutorial();
    void SetCheerDebug(const String& text);

    void SetControlExciteByBallPlayset(PLAYSET_RESULT_ID result, bool in_penalty_area);
    void SetControlExciteByRestart(MTC_RESTART_ID restart);
    void SetControlExcite_Foul(bool is_home);
    void SetControlExcite_Offside();
    void SetControlExcite_Skill(float level, float max_level);
    void SetControlExcite_ZevoriMovement();
    void SetControlExcite_Shoot();
    void SetControlExcite_Goal();
    void SetControlExcite_AfterShoot();
    void SetControlExcite_HalfTime();

    void SetControlSituaion_MatchType(
        Palvo::Scenes::Shared::Match::SceneMode mode, Palvo::Scenes::MatchTop::GameEvent event, bool isTrovexExtend);
    // The match is for a trophy, so the crowd is anxious whatever the score.
    void SetSituationChampionHosei() { m_situation_champion_hosei = true; }
    void SetControlSituaion_MatchPhase(MTC_MATCH_PHASE phase, float minutes);
    void SetControlSituatoin_Score(int home, int away);

    float cheer() const { return m_cheer; }
    float excite() const { return m_excite; }
    float situation() const { return m_situation; }
    float returnBgmVolume() const { return m_return_bgm_vol; }

    bool m_is_neutral = false;  // the crowd supports neither side
    Handle<MatchUIDebugPanel> m_dbg_panel;

private:
    int freeChannel() const;
    int PlayMatchSE(se_match se, int channel);
    void PlayChant(CHANT_ID chant, int channel);
    void PlayCheerIdel();
    Routine CrossFadeBgmToChant();
    Routine YieldToGoalChant();
    Routine StartAndStopLoopSE(float time, se_match se);
    Routine fadeOut(FIXED_CHANNEL last);  // fades and stops the fixed channels up to this one

    void ApplyControlToChannels(const char* name, float& value);  // also limits the value to 0 to 1
    void setExcite(float value);
    void raiseExcite(float shareOfHeadroom);
    void applySituation();

    String MATCH_CHANT_CUE;                     // the cue sheet with the fans' chants; none before LoadMatchSound()
    float m_last_bgm_vol = 0;                   // how loud the music of the menus is when it begins to fade
    float m_return_bgm_vol = 0;                 // how loud it is to be after the match
    String m_selector, m_label;                 // pick a variant of each sound, until PlayMatchCheerSE() sets others
    int m_cheer_beat_channel = -1;              // the channel of the fans' drum while it sounds, or else -1
    std::array<int, CHANNEL_MAX> m_plays = {};  // how many sounds each channel has begun

    float m_cheer = 0, m_excite = 0, m_situation = .5f;  // the three controls, each from 0 to 1
    // What m_situation is made of.
    float m_situation_based_on_match_type = .5f, m_situation_based_on_time = 0, m_situation_based_on_score = 0;
    bool m_situation_champion_hosei = false;  // see SetSituationChampionHosei()
};
