// The motions of people outside of matches, by the names that their bundles have them under.
#include "sandbox/content/figures/Acting.h"
#include "sandbox/content/figures/Moves.h"

#include <numbers>

namespace content {
namespace {

using engine::Motion;

// Swings from 0 up, down and back to 0, so many times within a motion.
float wave(float share, float times = 1) { return std::sin(share * times * 2 * std::numbers::pi_v<float>); }

constexpr bool kLoops = true, kOnce = false;

// ---- How people stand

// The angles are those of a Pose. An arm has three for the upper arm, of which the first is negative when it goes ahead; then how far
// the elbow is bent, and sometimes three for the hand.

Pose relaxed() {
    Pose p;
    return p.arms({2, 0, 8}, 16).both(RThigh, {0, 0, 3}).both(RFoot, {0, 0, -3});
}
Pose polite() {  // hands in front
    Pose p;
    return p.arm(LUpperArm, {-15, -26, 5}, 50).arm(RUpperArm, {-19, -30, 5}, 40);
}
// Breathing, and the weight that goes from foot to foot.
Pose alive(Pose p, float share, float strength = 1) {
    float breath = wave(share, 2) * strength;
    float sway = wave(share) * strength;
    p.turn(Spine1, {-breath * .8f, 0, 0}).turn(Head, {breath * .6f, sway * 2, 0}).both(RUpperArm, {0, 0, breath * .8f});
    return p.move({sway * .006f, 0, 0}).turn(Bip, {0, 0, -sway * .4f}).turn(Spine, {0, sway, sway * .4f});
}

// What somebody shows with his body.
enum Mood {
    Calm,
    Surprised,
    Pleased,
    Angry,
    Troubled,
    Nodding,
    Persuading,
    Refusing,
    Puzzled,
    Glad,
    Overjoyed,
    Bowing,
    Proud,
    Thinking,
    Welcoming,
    Winner,
};

// Secretaries, reporters and vendors are formal: they begin with their hands in front of the body.
enum Manner { Informal, Formal };

// The pose of a mood.
Pose hold(Mood mood, Manner manner) {
    bool formal = manner == Formal;
    Pose p = formal ? polite() : relaxed();

    switch (mood) {
        case Surprised: return p.arms({-32, 0, 30}, 100).turn(Spine, {-6, 0, 0}).turn(Head, {-7, 0, 0}).move({0, 0, -.03f});
        case Pleased:
            return formal ? p.arms({-14, -26, 9}, 108).turn(Head, {-3, 0, 6})
                          : p.arm(RUpperArm, {-52, 0, 14}, 118).turn(Head, {-6, 0, 0}).turn(Spine1, {-3, 6, 0});
        case Angry:  // formal people put their hands on their hips
            return formal ? p.arms({14, 0, 44}, 104)
                                .twist(LUpperArm, 82)
                                .twist(RUpperArm, 82)
                                .turn(Head, {6, 0, 0})
                                .turn(Spine, {5, 0, 0})
                          : p.arms({-8, 0, 24}, 70).turn(Head, {9, 0, 0}).turn(Spine1, {8, 0, 0});
        case Troubled:  // a hand at the chin
            return p.arm(RUpperArm, {-24, -14, 10}, 132)
                .arm(LUpperArm, {-22, -58, 8}, 84)
                .turn(Head, {12, 0, 6})
                .turn(Spine1, {5, 0, 0});
        case Persuading: return p.arms({-30, 6, 16}, 74, {-20, 0, 0}).turn(Spine, {5, 0, 0}).turn(Head, {-2, 0, 0});
        case Refusing: return p.arm(RUpperArm, {-44, 0, 10}, 96, {-50, 0, 0}).turn(Head, {2, -8, 0}).turn(Spine, {-4, 0, 0});
        case Puzzled:  // scratches his head
            return p.arm(RUpperArm, {-98, 14, 40}, 142).turn(Head, {7, 0, -9});
        case Glad: return p.arms({-60, 0, 26}, 112).turn(Head, {-8, 0, 0}).turn(Spine1, {-5, 0, 0});
        case Winner:
            return p.arm(RUpperArm, {-82, 0, 26}, 98)
                .arm(LUpperArm, {-62, 0, 22}, 118)
                .turn(Head, {-6, 8, 0})
                .turn(Spine1, {-4, 0, 0});
        case Overjoyed:  // both arms in the air; formal people raise one
            p.turn(Head, {-12, 0, 0}).turn(Spine1, {-6, 0, 0});
            return formal ? p.arm(RUpperArm, {-158, 0, 40}, 30).arm(LUpperArm, {-14, -26, 9}, 108) : p.arms({-158, 0, 46}, 24);
        case Bowing: return p.turn(Spine, {22, 0, 0}).turn(Spine1, {14, 0, 0}).turn(Head, {8, 0, 0}).move({0, 0, -.05f});
        case Proud:  // hands on the hips
            return p.arms({14, 0, 46}, 104)
                .twist(LUpperArm, 82)
                .twist(RUpperArm, 82)
                .turn(Head, {-4, 0, 0})
                .turn(Spine1, {-5, 0, 0});
        case Thinking:  // a hand at the chin
            return p.arm(LUpperArm, {-26, -54, 8}, 88).arm(RUpperArm, {-24, -14, 10}, 132).turn(Head, {5, 8, 0});
        case Welcoming: return p.arms({-24, 20, 34}, 46, {-10, 0, 0}).turn(Spine, {3, 0, 0});
        default: return p;
    }
}

// How somebody moves while he is in a mood.
Pose stir(Mood mood, Pose p, float share) {
    float beat = wave(share, 2);
    float quick = wave(share, 4);

    switch (mood) {
        case Pleased: return p.turn(RForearm, {quick * 6, 0, 0}).move({0, std::fabs(beat) * .008f, 0});
        case Angry: return p.both(RForearm, {quick * 7, 0, 0}).turn(Head, {0, beat * 5, 0});
        case Troubled: return p.turn(Head, {beat * 2, wave(share) * 7, 0});
        case Nodding: return p.turn(Head, {9 * std::max(0.f, beat) + 4, 0, 0});
        case Persuading:
            return p.turn(RForearm, {beat * 16, 0, 0}).turn(LForearm, {-beat * 13, 0, 0}).turn(Head, {beat * 3, 0, 0});
        case Refusing: return p.turn(RForearm, {0, 0, quick * 16}).turn(Head, {0, quick * 8, 0});
        case Puzzled: return p.turn(RHand, {quick * 10, 0, 0});
        case Glad: return p.both(RForearm, {quick * 9, 0, 0}).move({0, std::fabs(beat) * .015f, 0});
        case Overjoyed: return p.both(RUpperArm, {0, 0, quick * 8}).crouch(.05f * (.5f + .5f * quick));
        case Winner: return p.both(RUpperArm, {0, 0, beat * 6});
        default: return p;
    }
}

// The body goes from standing into a mood, and overdoes it a little on the way.
Ref<Motion> begin(const String& name, Mood mood, Manner manner) {
    Pose rest = hold(Calm, manner);
    Pose aim = hold(mood, manner);
    return moveBody(name, .9f, kOnce, [=](float share) {
        float tooFar = .12f * std::sin(share * std::numbers::pi_v<float>) * share;
        return between(rest, aim, ramp(0, .75f, share) + tooFar);
    });
}

// The body stays in a mood for as long as the game wants.
Ref<Motion> stay(const String& name, Mood mood, Manner manner) {
    bool isQuiet = mood == Calm || mood == Thinking || mood == Proud;
    float seconds = isQuiet ? 4 : 2.4f;
    float breath = mood == Calm ? 1 : .6f;
    return moveBody(
        name, seconds, kLoops, [=](float share) { return alive(stir(mood, hold(mood, manner), share), share, breath); });
}

// ---- While the secretary waits on the home screen

constexpr float kIdleSeconds = 4.5f;

// The body does something while standing, and comes back to where it began.
Ref<Motion> idle(const String& name, Pose (*doing)(float share)) {
    return moveBody(name, kIdleSeconds, kOnce, [=](float share) {
        float begun = ramp(0, .22f, share);
        float leftToDo = ramp(1, .78f, share);
        return between(polite(), doing(share), begun * leftToDo);
    });
}

Pose lookAround(float share) { return polite().turn(Head, {0, wave(share) * 34, 0}).turn(Spine1, {0, wave(share) * 9, 0}); }
Pose tidyHair(float share) { return polite().arm(RUpperArm, {-84, 8, 30}, 140 + wave(share, 3) * 5).turn(Head, {3, 0, -8}); }
// Informal, since only then both arms go up.
Pose stretch(float share) { return hold(Overjoyed, Informal).turn(Spine1, {0, 0, wave(share) * 9}); }
Pose beckon(float share) {
    Pose p = polite().arm(RUpperArm, {-50, 10, 24}, 110);
    return p.turn(RForearm, {0, 0, wave(share, 6) * 16}).turn(Spine, {7, 0, 0}).turn(Head, {-4, 0, 9});
}

// ---- With the ball

constexpr float kJuggleSeconds = 1.6f;  // one touch by each foot

// Somebody juggles the ball with his feet, in turn.
Ref<Motion> juggle(const String& name) {
    return moveBody(name, kJuggleSeconds, kLoops, [](float share) {
        float right = std::max(0.f, wave(share));
        float left = std::max(0.f, wave(share + .5f));
        Pose p = relaxed().arms({-6, 0, 26}, 40).crouch(.03f);
        p.turn(RThigh, {-38 * right, 0, 0})
            .turn(RCalf, {16 * right, 0, 0})
            .turn(LThigh, {-38 * left, 0, 0})
            .turn(LCalf, {16 * left, 0, 0});
        return p.turn(Head, {18, 0, 0}).turn(Spine1, {5, 0, (right - left) * 4});
    });
}

// The ball's own motion, which goes with juggle(): it hops from one foot to the other.
Ref<Motion> juggledBall(const String& name) {
    constexpr int kKeys = 32;
    constexpr float kAside = .1f, kAhead = .38f, kLowest = .36f, kRise = .4f;  // metres
    auto made = New<Motion>();
    made->name = name;
    made->length = kJuggleSeconds;
    made->loops = true;
    auto& track = made->tracks.emplace_back();
    track.bone = "ball_model";

    for (int i = 0; i <= kKeys; ++i) {
        float share = float(i) / kKeys;
        float hops = share * 2 + .5f;  // the motion begins in the middle of a hop, while both feet are on the ground
        float hop = hops - std::floor(hops);
        float height = kLowest + kRise * 4 * hop * (1 - hop);  // a parabola that rises by kRise
        Quat spin = Quat::euler({share * 720, 0, 0});
        track.keys.push_back({{wave(share) * kAside, height, kAhead}, spin});
    }
    return made;
}

enum Role { Keeper, Outfielder };

// Somebody waits for the ball with bent knees.
Ref<Motion> ready(const String& name, Role role) {
    bool keeper = role == Keeper;
    return moveBody(name, 1.6f, kLoops, [=](float share) {
        Pose p = keeper ? relaxed().arms({-38, 0, 24}, 62, {-20, 0, 0}) : relaxed().arms({-10, 0, 18}, 58);
        p.both(RThigh, {0, 0, 6})
            .both(RFoot, {0, 0, -6})
            .crouch(keeper ? .11f : .06f)
            .turn(Spine, {keeper ? 18.f : 9.f, 0, 0})
            .turn(Head, {-10, 0, 0});
        return p.move({wave(share) * .02f, std::fabs(wave(share, 2)) * .015f, 0});
    });
}

// A motion either leads from standing into a mood, or stays in it.
enum Phase { Stays, Begins };
struct Row {
    const char* name;
    Mood mood;
    Phase phase = Stays;
};
}  // namespace

static void addRows(Motions& to, std::initializer_list<Row> rows, Manner manner) {
    for (auto& row : rows) {
        auto make = row.phase == Begins ? begin : stay;
        to.push_back(make(row.name, row.mood, manner));
    }
}

void addCommonMotions(Motions& to) {
    addRows(to,
        {
            {"mn_idle_01", Calm},
            {"info_salesman_osusume_01_sl", Surprised, Begins},
            {"info_salesman_osusume_02_sl", Surprised},
            {"kantoku_keiyaku_enchou_01_ch", Pleased, Begins},
            {"kantoku_keiyaku_enchou_02_ch", Pleased},
            {"talk_60f_04_st", Angry, Begins},
            {"talk_60f_04", Angry},
            {"kobetsu_training_01_ch_st", Troubled, Begins},
            {"kobetsu_training_01_ch", Troubled},
            {"talk_60f_02", Nodding},
            {"talk_90f_01_st", Persuading, Begins},
            {"talk_90f_01", Persuading},
            {"talk_60f_03_st", Refusing, Begins},
            {"talk_60f_03", Refusing},
            {"talk_90f_02_st", Puzzled, Begins},
            {"talk_90f_02", Puzzled},
            {"sim_yuusyou_01_sp_b", Winner},
            {"kobetu_training_kekka_01_ch_l", Glad},
            {"player_star_challenge", Proud},
            {"coach_intro_st", Welcoming, Begins},
            {"coach_intro_loop", Proud},
        },
        Informal);
}

void addSecretaryMotions(Motions& to) {
    addRows(to,
        {
            {"sce_pl_get_idle_01_hs", Calm},
            {"sce_pl_get_idle_02_hs", Calm},
            {"nt_hs_fun_high_02", Surprised, Begins},
            {"nt_hs_fun_high_02_loop", Surprised},
            {"hs_fun_normal", Pleased, Begins},
            {"hs_fun_normal_loop", Pleased},
            {"nt_hs_anger_strong_01", Angry, Begins},
            {"nt_hs_anger_strong_01_loop", Angry},
            {"nt_hs_sad_01", Troubled, Begins},
            {"nt_hs_sad_01_loop", Troubled},
            {"nt_hs_fun_normal_01", Nodding, Begins},
            {"nt_hs_fun_normal_01_loop", Nodding},
            {"hs_talk_info_06", Persuading, Begins},
            {"hs_talk_info_06_loop", Persuading},
            {"s_01_failed_01_a_loop_hs", Puzzled},
            {"hs_fun_big", Glad, Begins},
            {"hs_fun_big_loop", Glad},
            {"hs_fun_high", Overjoyed, Begins},
            {"hs_fun_high_loop", Overjoyed},
            {"hs_ojigi", Bowing, Begins},
            {"hs_ojigi_loop", Bowing},
        },
        Formal);

    to.push_back(idle("hs_home_idle_rdm01", lookAround));
    to.push_back(idle("hs_home_idle_rdm02", tidyHair));
    to.push_back(idle("hs_home_idle_nor01", stretch));
    to.push_back(idle("hs_home_idle_nor02", beckon));

    // Two more people have the same moods under names of their own.
    constexpr struct {
        const char *reporter, *vendor;
        Mood mood;
    } kNames[] = {
        {"Surprise", "Surprise", Surprised},
        {"fun_Normal", "Fun_Normal", Pleased},
        {"Anger", "Anger", Angry},
        {"Sad", "Sad", Troubled},
        {"Agree", "Agree", Nodding},
        {"Warn", "Warn", Persuading},
        {"Hate", "Hate", Refusing},
        {"Failed", "Failed", Puzzled},
        {"fun_big", "Fun_Big", Glad},
        {"fun_High", "Fun_High", Overjoyed},
        {"Bow", "Bow", Bowing},
    };
    for (auto& row : kNames)
        for (auto name : {String("@Reporter_") + row.reporter, String("@Beergirl_") + row.vendor}) {
            to.push_back(begin(name, row.mood, Formal));
            to.push_back(stay(name + "_loop", row.mood, Formal));
        }

    for (const char* name : {"@Reporter_Idle", "@Beergirl_Idle"}) to.push_back(stay(name, Calm, Formal));
}

// The doll wears the kits in the club's editor.
void addDollMotions(Motions& to) { to.push_back(stay("clubedit_idle_01", Calm, Informal)); }

void addTrainingMotions(Motions& to) {
    constexpr bool kRuns = true;
    constexpr float kWalkSeconds = 1, kRunSeconds = .64f;  // for two steps
    to.push_back(ready("scrt_pl_a_gk_loop", Keeper));
    to.push_back(ready("scrt_pl_a_df_loop", Outfielder));
    to.push_back(strideClip("scrt_pl_a_mf_loop", kWalkSeconds, !kRuns));
    to.push_back(strideClip("scrt_pl_a_fw_loop", kRunSeconds, kRuns));
}

// What a player shows of himself, with the ball. A star has kStar in place of his position.
void addShowMotions(Motions& to, int position) {
    constexpr int kKeeper = 1, kForward = 4;
    bool isKeeper = position == kKeeper;
    Mood finale = position == kStar ? Winner : position == kForward ? Overjoyed : Pleased;
    to.push_back(begin("show_start", Proud, Informal));
    to.push_back(stay("show_start_loop", Proud, Informal));
    to.push_back(isKeeper ? ready("show_main_1", Keeper) : juggle("show_main_1"));
    to.push_back(juggledBall("show_ball_1"));
    to.push_back(stay("show_main_2", finale, Informal));
}

// ---- Faces

constexpr float kBlinkEvery = 2.6f;              // seconds
constexpr float kFaceSeconds = 2 * kBlinkEvery;  // the length of a face's motion, so that the lids are where they began

constexpr float kUsualSmile = .45f;

// How far the lids are closed.
static float blink(float time) {
    constexpr float kBlinkAt = 2.2f, kClosing = .09f;  // seconds
    float fromBlink = std::fmod(time, kBlinkEvery) - kBlinkAt;
    return std::max(0.f, 1 - std::fabs(fromBlink) / kClosing);
}

// How far the mouth is open while somebody talks: syllables, with a pause now and then.
static float speech(float time) {
    return std::max(0.f, .42f + .4f * std::sin(time * 17) + .3f * std::sin(time * 11 + 1)) *
           (std::sin(time * 2.2f) > -.75f ? 1 : .1f);
}

static Ref<Motion> face(const String& name, Mien mien, bool talks) {
    return moveFace(name, kFaceSeconds, kLoops, [=](float time) {
        Mien m = mien;

        // Silent at both ends, so that the motion can loop.
        constexpr float kLoudFrom = .2f, kLoudUntil = 4.9f;  // seconds
        float loudness = ramp(kFaceSeconds, kLoudUntil, time) * ramp(0, kLoudFrom, time);

        m.lids = std::max(m.lids, blink(time));
        if (talks) {
            m.open = std::max(m.open * .4f, speech(time) * .62f * loudness);
            m.brows += .25f * std::sin(time * 2 * std::numbers::pi_v<float> / kBlinkEvery);
        }
        return m;
    });
}

// The secretary's faces on the home screen. Each goes with the motion of her body whose name ends alike.
void addIdleFaces(Motions& to) {
    constexpr std::pair<const char*, Mien> kMiens[] = {{"rdm01", {.brows = .5f, .smile = .2f}},
        {"rdm02", {.lids = .3f, .smile = .8f}}, {"nor01", {.lids = .95f, .brows = .6f, .open = .7f}},
        {"nor02", {.brows = .7f, .smile = 1, .open = .3f}}};
    for (auto& row : kMiens)
        to.push_back(moveFace(String("anm_ch_sec_home_idol_") + row.first, kIdleSeconds, kOnce, [aim = row.second](float time) {
            float share = ramp(0, 1, time) * ramp(kIdleSeconds, kIdleSeconds - 1, time);
            return Mien{.lids = std::max(aim.lids * share, blink(time)),
                .brows = aim.brows * share,
                .smile = std::lerp(kUsualSmile, aim.smile, share),
                .open = aim.open * share};
        }));
}

// `who` is a part of the motions' names: "cmn" for everybody, "sec" for the secretary, "match" for players in a match.
void addFaceMotions(Motions& to, const char* who) {
    constexpr bool kTalks = true;
    auto add = [&](const char* mood, Mien mien, bool talks = true) {
        to.push_back(face(Format::text("anm_ch_{0}_{1}", who, mood), mien, talks));
    };

    add("idol_loop", {.smile = kUsualSmile}, !kTalks);
    add("talk_loop", {.smile = kUsualSmile});

    add("surprise_loop", {.brows = 1, .open = .5f});
    add("joy_loop", {.lids = .15f, .brows = .4f, .smile = 1, .open = .25f});
    add("angry_loop", {.lids = .12f, .brows = -.5f, .slant = -1.2f, .smile = -.7f});
    add("worry_loop", {.lids = .1f, .slant = 1.2f, .smile = -.6f});
    add("nod_loop", {.brows = .2f, .smile = .5f});
    add("persuasion_loop", {.brows = .5f, .smile = .2f});
    add("reluctant_loop", {.lids = .25f, .slant = -.5f, .smile = -.5f, .purse = .3f});
    add("bewilderment_loop", {.brows = .6f, .slant = .9f, .smile = -.2f});

    add("star_challenge", {.slant = -.5f, .smile = .4f}, !kTalks);
    add("default", {}, !kTalks);
    add("sad_loop", {.lids = .2f, .slant = 1.3f, .smile = -.9f}, !kTalks);
    add("pain_loop", {.lids = .75f, .brows = -.4f, .slant = .8f, .smile = -.6f, .open = .35f}, !kTalks);

    // In turn a cheer and a shout.
    constexpr Mien kCheer = {.brows = .5f, .smile = 1, .open = .5f}, kShout = {.slant = -.9f, .open = .7f};
    for (int i = 1; i <= 10; ++i) add(("special_" + std::to_string(i)).c_str(), i % 2 ? kCheer : kShout, !kTalks);
}

}  // namespace content
