/*
 * Finds the animation clips with which a person moves body and face. The type of a MotionBundle
 * picks a row of kRows, the number of the motion picks a pair of clip names there, and clip()
 * takes the animations from the bundle that Manager holds. Players with a ball have no row of
 * names: their bundle brings a list of acts, which is read on first use and then given out in turn
 * by Next(). The bundles in BundleNames have to be loaded first, or the clips come back as nullptr
 * with a warning in the log.
 */
#include "chara3d/MotionBundle.h"

#include "engine/Log.h"
#include "engine/space/Motion.h"
#include "framework/ab/Manager.h"

#include <span>

namespace Palvo::Base::Sim3D {

using RORUR::Ab::Manager;

namespace {

// An empty name means no clip, and clip() returns nullptr for it without a warning. So a motion
// may have two clips, one or none.
struct Clips {
    const char *first = "", *second = "";
};

// The clips of each kind of person, in the order of Motion. Players who train have one for each position, and those in a
// challenge one for each pose.
constexpr Clips kCommon[] = {{"mn_idle_01"}, {"info_salesman_osusume_01_sl", "info_salesman_osusume_02_sl"},
    {"kantoku_keiyaku_enchou_01_ch", "kantoku_keiyaku_enchou_02_ch"}, {"talk_60f_04_st", "talk_60f_04"},
    {"kobetsu_training_01_ch_st", "kobetsu_training_01_ch"}, {"talk_60f_02"}, {"talk_90f_01_st", "talk_90f_01"},
    {"talk_60f_03_st", "talk_60f_03"}, {"talk_90f_02_st", "talk_90f_02"}, {}, {}, {}, {"sim_yuusyou_01_sp_b"}};
// Ends at number 11. For number 12, which kCommon has, GetMotion finds nothing here and returns an
// empty Act.
constexpr Clips kSecretary[] = {{"sce_pl_get_idle_01_hs"}, {"nt_hs_fun_high_02", "nt_hs_fun_high_02_loop"},
    {"hs_fun_normal", "hs_fun_normal_loop"}, {"nt_hs_anger_strong_01", "nt_hs_anger_strong_01_loop"},
    {"nt_hs_sad_01", "nt_hs_sad_01_loop"}, {"nt_hs_fun_normal_01", "nt_hs_fun_normal_01_loop"},
    {"hs_talk_info_06", "hs_talk_info_06_loop"}, {"hs_talk_info_06", "hs_talk_info_06_loop"}, {"s_01_failed_01_a_loop_hs"},
    {"hs_fun_big", "hs_fun_big_loop"}, {"hs_fun_high", "hs_fun_high_loop"}, {"hs_ojigi", "hs_ojigi_loop"}};
constexpr Clips kReporter[] = {{"@Reporter_Idle"}, {"@Reporter_Surprise", "@Reporter_Surprise_loop"},
    {"@Reporter_fun_Normal", "@Reporter_fun_Normal_loop"}, {"@Reporter_Anger", "@Reporter_Anger_loop"},
    {"@Reporter_Sad", "@Reporter_Sad_loop"}, {"@Reporter_Agree", "@Reporter_Agree_loop"},
    {"@Reporter_Warn", "@Reporter_Warn_loop"}, {"@Reporter_Hate", "@Reporter_Hate_loop"},
    {"@Reporter_Failed", "@Reporter_Failed_loop"}, {"@Reporter_fun_big", "@Reporter_fun_big_loop"},
    {"@Reporter_fun_High", "@Reporter_fun_High_loop"}, {"@Reporter_Bow", "@Reporter_Bow_loop"}};
constexpr Clips kVendor[] = {{"@Beergirl_Idle"}, {"@Beergirl_Surprise", "@Beergirl_Surprise_loop"},
    {"@Beergirl_Fun_Normal", "@Beergirl_Fun_Normal_loop"}, {"@Beergirl_Anger", "@Beergirl_Anger_loop"},
    {"@Beergirl_Sad", "@Beergirl_Sad_loop"}, {"@Beergirl_Agree", "@Beergirl_Agree_loop"},
    {"@Beergirl_Warn", "@Beergirl_Warn_loop"}, {"@Beergirl_Hate", "@Beergirl_Hate_loop"},
    {"@Beergirl_Failed", "@Beergirl_Failed_loop"}, {"@Beergirl_Fun_Big", "@Beergirl_Fun_Big_loop"},
    {"@Beergirl_Fun_High", "@Beergirl_Fun_High_loop"}, {"@Beergirl_Bow", "@Beergirl_Bow_loop"}};
// Only the idle motion is her own; for the numbers from 1 on, her row in kRows falls back on
// kSecretary.
constexpr Clips kSecretary2nd[] = {{"sce_pl_get_idle_02_hs"}};
constexpr Clips kEvol[] = {{"coach_intro_st", "coach_intro_loop"}};
constexpr Clips kStarResult[] = {{"player_star_challenge", "player_star_challenge"}};  // begins again as a whole
constexpr Clips kDoll[] = {{"clubedit_idle_01"}};
// The first pair is empty, so that position 1 gives the clip with "gk" in its name and position 4
// the one with "fw".
constexpr Clips kTraining[] = {{}, {"scrt_pl_a_gk_loop"}, {"scrt_pl_a_df_loop"}, {"scrt_pl_a_mf_loop"}, {"scrt_pl_a_fw_loop"}};
constexpr Clips kChallenge[] = {{"mn_idle_01"}, {"kobetu_training_kekka_01_ch_l"}, {"kobetsu_training_01_ch"}};

// Both lists are read with the same number; `others` doesn't count on from the end of `clips`.
// With one entry in `clips`, motion 1 is the second entry of `others`, and the first entry there
// is passed over.
struct Row {
    const char* bodyBundle;
    const char* faceBundle;  // none: the face keeps still
    std::span<const Clips> clips;
    std::span<const Clips> others = {};  // for the motions that come after those in `clips`
};

constexpr const char *kCommonBody = "ch_bdy_basemodel_ev", *kCommonFace = "ch_fce_basemodel_ev";
constexpr const char *kSecretaryBody = "ch_bdy_basemodel_hs", *kSecretaryFace = "ch_fce_basemodel_hs";
// In the order of MotionBundleType.
constexpr Row kRows[] = {
    {kCommonBody, kCommonFace, kCommon},
    {kSecretaryBody, kSecretaryFace, kSecretary},
    {kSecretaryBody, kSecretaryFace, kSecretary2nd, kSecretary},
    {"ch_bdy_basemodel_clubedit", nullptr, kDoll},
    {"ch_bdy_basemodel_gt", nullptr, kTraining},
    {kCommonBody, kCommonFace, kEvol},
    {kCommonBody, nullptr, kChallenge},
    {kCommonBody, kCommonFace, kStarResult},
    {kSecretaryBody, kSecretaryFace, kReporter},
    {kSecretaryBody, kSecretaryFace, kVendor},
};

// How a face talks with each Motion.
constexpr const char* kFaces[] = {
    "talk", "surprise", "joy", "angry", "worry", "nod", "persuasion", "reluctant", "bewilderment", "talk", "talk", "talk"};

// Has one motion, whatever is asked for: the clips at `index` in its row.
class OneMotion : public MotionBundle {
public:
    OneMotion(MotionBundleType type, int index) : MotionBundle(type), mIndex(index) {}
    // The base class has to be named, as a plain GetMotion would call this override without end.
    // An index beyond the row gives an empty Act there.
    Act GetMotion(Motion) const override { return MotionBundle::GetMotion(Motion(mIndex)); }

private:
    int mIndex;
};

}  // namespace

Ref<engine::Motion> MotionBundle::clip(const char* bundle, const String& name) const {
    // Rows without a face and motions with a single clip end here. They are meant to be so, hence
    // no warning.
    if (!bundle || name.empty()) return nullptr;
    auto& kept = mKept[bundle];
    // The asset is kept per bundle, so that more clips can be taken from it even when Manager no
    // longer returns it. While Manager has one, that one replaces what was kept. For a bundle that
    // isn't loaded yet the entry stays empty, and the next call asks again.
    if (auto data = Manager::GetData(bundle); data && data->asset) kept = data->asset;
    auto found = kept ? kept->load<engine::Motion>(name + ".anim") : nullptr;
    if (!found) logWarning("Sim3DChara:set not loaded motion:", name);
    return found;
}

MotionFile MotionBundle::fileOf(const char* bundle, const char* first, const char* second) const {
    return {clip(bundle, first), clip(bundle, second)};
}

Array<String> MotionBundle::BundleNames() const {
    // The type is the index of the row, so a new MotionBundleType needs its row at the same place
    // in kRows.
    const Row& r = kRows[int(mType)];
    return r.faceBundle ? Array<String>{r.bodyBundle, r.faceBundle} : Array<String>{r.bodyBundle};
}

Act MotionBundle::GetMotion(Motion motion) const {
    const Row& r = kRows[int(mType)];
    uint32_t index = mType == MotionBundleType::Doll ? 0 : uint32_t(motion);  // a doll has one motion for everything
    // For SeenMotion 3 of the secretary with the second idle, 3 is beyond her one clip, so
    // kSecretary[3], the anger clips, is used. The body bundle is that of her own row in both
    // cases.
    auto& clips = index < r.clips.size() ? r.clips : r.others;
    if (index >= clips.size()) return {};  // also for Motion::None
    return {fileOf(r.bodyBundle, clips[index].first, clips[index].second), {}};
}

MotionFile MotionBundle::GetFaceMotion(Motion motion, bool talks) const {
    const Row& r = kRows[int(mType)];
    // The tests below go by rank: the result of a star challenge has one face for all motions, and
    // Torphy wins over talking. A secretary who talks with motion 3 gets anm_ch_sec_angry_loop;
    // when she is silent, or the number is beyond kFaces, the idle face stays.
    String name = "idol_loop";  // the idle face
    if (mType == MotionBundleType::StarChallengeResult) name = "star_challenge";
    else if (motion == Motion::Torphy) name = "joy_loop";
    else if (talks && uint32_t(motion) < std::size(kFaces)) name = String(kFaces[int(motion)]) + "_loop";

    // Comparing the pointers is enough: kRows has this very constant.
    String prefix = r.faceBundle == kSecretaryFace ? "anm_ch_sec_" : "anm_ch_cmn_";
    return {clip(r.faceBundle, prefix + name), nullptr};
}

MotionFile MotionBundle::BodyFile(const char* firstName, const char* secondName) const {
    // Takes clips by name, past the tables. They have to be in the body bundle of this type, as no
    // other is searched.
    return fileOf(kRows[int(mType)].bodyBundle, firstName, secondName);
}

MotionFile MotionBundle::FaceFile(const char* firstName, const char* secondName) const {
    return fileOf(kRows[int(mType)].faceBundle, firstName, secondName);
}

// Positions 1 to 4 have a clip. 0 and higher numbers give an Act without clips.
Ref<MotionBundle> MotionBundleAthleteDev(int positionId) { return New<OneMotion>(MotionBundleType::AthleteDev, positionId); }
// Poses 0 to 2 have a clip; a higher one gives an empty Act.
Ref<MotionBundle> MotionBundleStarChallenge(int pose) { return New<OneMotion>(MotionBundleType::StarChallenge, pose); }

// ---- Players with a ball

Array<String> MotionBundlePlayerDetail::BundleNames() const { return {mName, kCommonFace, kBallBundle, kBallTrailBundle}; }

const Array<Act>& MotionBundlePlayerDetail::acts(std::string_view kind) const {
    // Reading waits until an act is needed, so the bundle may be loaded after this object is made.
    // As long as nothing could be read, mActs is empty and each call tries again.
    if (mActs.empty()) readActs();
    // Static, because a reference to it is returned and has to outlive the call.
    static const Array<Act> none;
    auto* found = mActs.find(kind);
    return found ? *found : none;
}

// The bundle lists its acts in a file with the bundle's own name. Each act has a line with its kind and up to two clips of the
// body. A line with those of the ball may follow:
//     main show_main_1
//     ball show_ball_1
// A line "no_trail" takes the ball's trail away.
void MotionBundlePlayerDetail::readActs() const {
    auto data = Manager::GetData(mName);
    auto* list = data && data->asset ? data->asset->find(mName) : nullptr;
    if (!list) return;

    // The act that a line for the ball belongs to. It points into an array that may move when it
    // grows, so it is taken anew after each add.
    Act* last = nullptr;
    for (auto& line : String(list->bytes).split("\n")) {
        Array<String> words = line.split(" ");
        const String& kind = words[0];
        if (kind.empty()) continue;

        MotionFile clips = {clip(mName.c_str(), words.get(1)), clip(mName.c_str(), words.get(2))};
        // Joins the act of the line before, whatever its kind. So the ball's line has to come
        // right after its act; with another act in between, the ball would go to that one.
        if (kind == "ball" && last) {
            last->ball = clips;
            continue;
        }
        // A "no_trail" line is kept like an act, only without clips, so that acts("no_trail") is
        // no longer empty.
        mActs[kind].add({clips, {}});
        last = &mActs[kind].last();
    }
}

float MotionBundlePlayerDetail::MainMotionLength() const {
    auto& main = acts("main");
    // mIndex is 0 until Next() has given a main act, so there is nothing to measure before that.
    if (main.empty() || !mIndex) return 0;
    // mIndex is already one past the act given last. With 3 acts and mIndex 4, (4 - 1) % 3 is 0:
    // the first act, in its second round.
    int latest = (mIndex - 1) % main.size();
    auto& [first, second] = main[latest].body;
    return (first ? first->length : 0) + (second ? second->length : 0);
}

Act MotionBundlePlayerDetail::Next() {
    // Asked before the counters move, so that the answer is about the acts given so far.
    bool isEndDue = IsFinishedMainMotion();
    ++mStep;
    // mIndex stays as it is, so the main acts go on later where they stopped, and MainMotionLength
    // still measures the latest of them.
    if (isEndDue) return acts("end").get(0);

    auto& main = acts("main");
    if (main.empty()) return {};
    // Begins again after the last act: with 2 acts, the numbers are 0, 1, 0. mIndex itself isn't
    // wrapped, as it also tells whether a main act was given at all.
    int next = mIndex % main.size();
    ++mIndex;
    return main[next];
}

}  // namespace Palvo::Base::Sim3D
