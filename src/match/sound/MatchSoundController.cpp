#include "match/sound/MatchSoundController.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "framework/Options.h"
#include "framework/ab/Manager.h"
#include "framework/sound/BGM.h"
#include "framework/sound/SE.h"
#include "match/AbPackage.h"
#include "match/hud/DebugPanel.h"

using namespace RORUR::Sound;
using enum Palvo::se_match;

namespace {

constexpr const char *MATCH_SE_CUE = "se_match", *kAudience = "AUDIENCE", *kCrossFade = "CrossFadeBgmToChant";
constexpr float kBgmFade = 2;        // seconds in which the music fades
constexpr float kSeFade = 2 / 30.f;  // seconds in which the crowd fades: two frames of 30 a second
constexpr float kFallSilent = .2f;   // seconds in which the usual song gives way to that of a goal
constexpr float kGoalChant = 11.5f;  // seconds for which the fans sing for the goal
constexpr float kReturn = 2;         // seconds in which the usual song comes back

const Palvo::Option::Manager& options() { return *Palvo::Option::Manager::Instance(); }

// Tells each frame what share of the fade is left; the last time, none.
Routine fade(float length, std::function<void(float)> apply) {
    for (float left = length; left > 0;) {
        left = std::max(left - Clock::unscaledDeltaTime(), 0.f);
        apply(left / length);
        co_await nextFrame();
    }
}

bool isFree(int channel) {
    SoundSource::Status status = SE::Player::GetStatus(channel);
    return status == SoundSource::Status::Stopped || status == SoundSource::Status::PlayEnd;
}

}  // namespace

int MatchSoundController::GetMatchSeIdFromEnum(se_match se) {
    // Within a run, the ids follow one another like the sounds.
    struct Run {
        se_match first, last;
        int firstId;
    };
    constexpr Run runs[] = {
        {SE_MATCH_START, SE_MATCH_SKILL_L, 17},
        {SE_MATCH_CHEER_IDLE, SE_MATCH_REFEREE_5_2, 50},
        {CTRL_CAMERA_MODE1, CTRLL_CAMERA_MATCH_DIGEST, 101},
        {SE_MATCH_ZEVORI_BALL_1, SE_MATCH_ZEVORI_BALL_5_DRY, 151},
    };

    for (const Run& run : runs)
        if (se >= run.first && se <= run.last) return run.firstId + int(se) - int(run.first);

    logWarning("予期されていないSEを鳴らそうとしていました。");
    return -1;
}

String MatchSoundController::GetChantSEName(int chant_id) {
    constexpr int kEuropeanSongs = 10;
    constexpr const char* others[] = {"chant_sa_1", "chant_nma_1", "chant_af_1", "chant_asia_1", "chant_arb_1", "chant_jpn_1"};
    if (chant_id >= 0 && chant_id < kEuropeanSongs) return Format::text("chant_eu_{0}", chant_id + 1);
    size_t other = size_t(chant_id - kEuropeanSongs);
    if (other < std::size(others)) return others[other];
    logError("Undefined Chant SE ID(", chant_id, ")!");
    return "chant_eu_1";
}

// ---- From the music of the menus to the stadium, and back

Routine MatchSoundController::LoadMatchSound(bool from_3d_match, float bgm_volume, int chant_id) {
    m_last_bgm_vol = from_3d_match ? 0 : BGM::Player::GetVolume();  // in 3D, the music has faded out already
    m_return_bgm_vol = from_3d_match ? bgm_volume : m_last_bgm_vol;
    MATCH_CHANT_CUE = GetChantSEName(chant_id);
    for (const String& sheet : {MATCH_CHANT_CUE, String(MATCH_SE_CUE)}) {
        co_await LoadAbPackage(sheet + ".cue");
        SE::Player::AddCueSheet(sheet);
    }
}

void MatchSoundController::UnloadMatchSound(bool to_2d_match) {
    StopAllRoutines();
    if (!MATCH_CHANT_CUE) return;

    // If the match goes on from above, the volumes stay. Otherwise the menus get theirs back.
    if (!to_2d_match) {
        BGM::Player::SetVolume(std::clamp(m_return_bgm_vol, 0.f, 1.f));
        SE::Player::SetVolume(options().RateSE());
        SetCategoryAudience();
    }

    // StopAllRoutines() may have cut off a fade.
    for (int channel = 0; channel <= FIXED_CHANNEL_BEAT; ++channel) SE::Player::SetVolume(1, channel);

    for (const String& sheet : {MATCH_CHANT_CUE, String(MATCH_SE_CUE)}) {
        SE::Player::RemoveCueSheet(sheet);
        UnloadAbPackage(sheet + ".cue");
    }
    MATCH_CHANT_CUE = String();
}

void MatchSoundController::SetCategoryAudience() { SoundSource::SetCategoryVolume(kAudience, options().RateCheer()); }

void MatchSoundController::FadeBgmToChant() { StartRoutine(kCrossFade, CrossFadeBgmToChant()); }

Routine MatchSoundController::CrossFadeBgmToChant() {
    // The channels may still have the values of the last match.
    ApplyControlToChannels("Cheer", m_cheer);
    ApplyControlToChannels("Excite", m_excite);
    ApplyControlToChannels("Situation", m_situation);

    constexpr float kOnce = -1;
    constexpr bool kIsRealtime = true;
    PlayMatchCheerSE(CTRLL_CAMERA_LOAD, kOnce, kIsRealtime);
    PlayChant(CHANT_REPEAT, FIXED_CHANNEL_CHANT_REPAT);
    co_await fade(kBgmFade, [this](float left) {
        BGM::Player::SetVolume(std::clamp(m_last_bgm_vol * left, 0.f, 1.f));
        SoundSource::SetCategoryVolume(kAudience, (1 - left) * options().RateCheer());
    });
    BGM::Player::Stop();
}

// ---- The crowd that is always there

void MatchSoundController::InitPlaySE() {
    ApplyControlToChannels("Cheer", m_cheer);
    PlayCheerIdel();
}

void MatchSoundController::PlayCheerIdel() {
    PlayMatchSE(SE_MATCH_CHEER_IDLE, FIXED_CHANNEL_IDLE_1);
    PlayMatchSE(SE_MATCH_CHEER_IDLE2, FIXED_CHANNEL_IDLE_2);
}

void MatchSoundController::PlayChant(CHANT_ID chant, int channel) {
    constexpr int ids[] = {1, 101};  // in the cue sheet, by CHANT_ID
    if (channel < 0 || !MATCH_CHANT_CUE) return;
    ++m_plays[size_t(channel)];
    SE::Player::Play(MATCH_CHANT_CUE, ids[chant], channel);
    if (m_dbg_panel) m_dbg_panel->DrawTxtSePlayingForChant(chant);
}

void MatchSoundController::PlayChantGoalSE() {
    int channel = freeChannel();
    if (channel < 0) return;
    PlayChant(CHANT_GOAL, channel);
    StartRoutine("YieldToGoalChant", YieldToGoalChant());
}

// While the fans sing for the goal, their usual song and its drum are silent.
Routine MatchSoundController::YieldToGoalChant() {
    auto setVolume = [this](float volume) {
        SE::Player::SetVolume(volume, FIXED_CHANNEL_CHANT_REPAT);
        if (m_cheer_beat_channel >= 0) SE::Player::SetVolume(volume, m_cheer_beat_channel);
    };
    co_await fade(kFallSilent, setVolume);
    co_await seconds(kGoalChant);
    co_await fade(kReturn, [setVolume](float left) { setVolume(1 - left); });
}

Routine MatchSoundController::FadeOutChant() { return fadeOut(FIXED_CHANNEL_CHANT_REPAT); }
Routine MatchSoundController::FadeOutChantAndIdle() { return fadeOut(FIXED_CHANNEL_IDLE_2); }

Routine MatchSoundController::fadeOut(FIXED_CHANNEL last) {
    co_await fade(kSeFade, [last](float left) {
        for (int channel = 0; channel <= last; ++channel) SE::Player::SetVolume(left, channel);
    });
    for (int channel = 0; channel <= last; ++channel) {
        SE::Player::Stop(channel);
        SE::Player::SetVolume(1, channel);
    }
}

Routine MatchSoundController::FadeInChantAndIdle() {
    PlayChant(CHANT_REPEAT, FIXED_CHANNEL_CHANT_REPAT);
    PlayCheerIdel();
    co_await fade(kSeFade, [](float left) {
        for (int channel = 0; channel < FIXED_CHANNEL_BEAT; ++channel) SE::Player::SetVolume(1 - left, channel);
    });
}

// Called again and again during play, so the drum can wait until its channel is free: at first, the whistle for the kick-off
// sounds there.
void MatchSoundController::JudgeCheerBeat(MTC_MATCH_PHASE phase) {
    if (uint32_t(phase) >= MTC_MATCH_PHASE_NUM) return;
    if (phase >= MTC_MATCH_PHASE_PKMATCH_HOME) CheerBeatStop();
    else if (m_cheer_beat_channel < 0 && isFree(FIXED_CHANNEL_BEAT))
        m_cheer_beat_channel = PlayMatchSE(SE_MATCH_CHEER_BEAT, FIXED_CHANNEL_BEAT);
}

void MatchSoundController::CheerBeatStop() {
    if (m_cheer_beat_channel < 0) return;
    int channel = std::exchange(m_cheer_beat_channel, -1);
    StopSEChannel(channel);
    SE::Player::SetVolume(1, channel);  // the song for a goal may have silenced it
}

// ---- Effects and cheers

// The channel of the drum serves other sounds while the drum is silent.
int MatchSoundController::freeChannel() const {
    for (int channel = FIXED_CHANNEL_BEAT; channel < CHANNEL_MAX; ++channel)
        if (isFree(channel)) return channel;
    return -1;
}

int MatchSoundController::PlaySE(se_match se) { return PlayMatchSE(se, freeChannel()); }

int MatchSoundController::PlayMatchSE(se_match se, int channel) {
    if (channel < 0) return -1;
    if (se == SE_MATCH_CHEER_GOAL || se == SE_MATCH_CHEER_GOAL_AWAY) SetControlExcite_Goal();
    SE::Player::SetSelectorLabel(channel, m_selector, m_label);
    int id = GetMatchSeIdFromEnum(se);
    if (m_dbg_panel) m_dbg_panel->DrawTxtSePlaying(id);
    ++m_plays[size_t(channel)];
    return SE::Player::Play(MATCH_SE_CUE, id, channel);
}

void MatchSoundController::PlayMatchCheerSE(
    se_match se, float loop_time, bool is_realtime, const String& selector, const String& label) {
    if (!is_realtime) return;
    bool hasVariant = !selector.empty() && !label.empty();
    m_selector = hasVariant ? selector : String();
    m_label = hasVariant ? label : String();
    if (loop_time > 0) StartAndStopLoopSE(loop_time, se);
    else PlaySE(se);
}

Routine MatchSoundController::StartAndStopLoopSE(float time, se_match se) {
    int channel = PlaySE(se);
    if (channel < 0) co_return;
    int play = m_plays[size_t(channel)];
    co_await seconds(time);
    bool isOver = m_plays[size_t(channel)] != play;  // something else sounds there now
    if (!isOver) StopSEChannel(channel);
}

void MatchSoundController::StopSEChannel(int channel) {
    logInfo("SE停止　channel : ", channel);
    SE::Player::Stop(channel);
}

void MatchSoundController::StopAllSE() { SE::Player::Stop(); }
