/*
 * Turns parameter types, positions, grades and the gains of skills into display texts or number
 * pairs. GetParamUpTotal adds up the gains by type, and both the joined text and the list for gear
 * are built from its result. Names and grades come from arrays indexed by the number itself, so
 * the order of their entries must not change.
 */
#include "model/ext/ParamTexts.h"

#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

String GetParamNameFromType(int paramType) {
    constexpr const char* kKeys[] = {"param_up_name_none", "param_up_name_dribble", "param_up_name_shoot", "param_up_name_pass",
        "param_up_name_tackle", "param_up_name_passcut", "param_up_name_mark", "param_up_name_saving", "param_up_name_highball",
        "param_up_name_smother", "param_up_name_trap", "param_up_name_keep", "param_up_name_placekick", "param_up_name_mental",
        "param_up_name_speed", "param_up_name_power", "param_up_name_stamina", "param_up_name_tactics", "param_up_name_fit_gk",
        "param_up_name_fit_lsb", "param_up_name_fit_rsb", "param_up_name_fit_cb", "param_up_name_fit_dmf",
        "param_up_name_fit_lmf", "param_up_name_fit_rmf", "param_up_name_fit_omf", "param_up_name_fit_lwg",
        "param_up_name_fit_rwg", "param_up_name_fit_cf"};
    bool isKnown = paramType >= 0 && paramType < int(std::size(kKeys));
    return T(isKnown ? kKeys[paramType] : "param_up_name_undefined");
}

String GetPosDetailName(int posDetailId) {
    constexpr const char* kKeys[] = {"formation_pos_gk", "formation_pos_lsb", "formation_pos_rsb", "formation_pos_cb",
        "formation_pos_dm", "formation_pos_lsm", "formation_pos_rsm", "formation_pos_om", "formation_pos_lwg",
        "formation_pos_rwg", "formation_pos_fw"};
    // Positions count from 1, so 4 reads entry 3, formation_pos_cb.
    bool isKnown = posDetailId > 0 && posDetailId <= int(std::size(kKeys));
    return isKnown ? T(kKeys[posDetailId - 1]) : String("");
}

String GetParamUpString(int paramType, int gain) {
    String named = T("param_up_format_type_add_value").replace("<name>", GetParamNameFromType(paramType));
    return named.replace("<val>", Format::text("{0:+#;-#;}", gain));  // with its sign, and nothing for 0
}

Map<int, int> GetParamUpTotal(const Skills& skills) {
    Map<int, int> total;
    auto add = [&](int type, int gain) {
        // Pairs without a type or a gain add no entry. Gains that cancel out, such as 3 and -3,
        // still leave one with 0.
        if (type && gain) total[type] += gain;
    };
    for (auto& skill : skills) {
        if (!skill) continue;
        // Each of its four effects has two values: the type of a parameter, and what that gains.
        add(skill->eff_val11, skill->eff_val12);
        add(skill->eff_val21, skill->eff_val22);
        add(skill->eff_val31, skill->eff_val32);
        add(skill->eff_val41, skill->eff_val42);
    }
    return total;
}

String GetParamUpTotalString(const Skills& skills) {
    Map<int, int> total = GetParamUpTotal(skills);
    String text = "";
    // Sorted, so the text doesn't depend on the order of the skills.
    for (int type : total.keys().sorted()) {
        String gain = GetParamUpString(type, total[type]);
        text += text.empty() ? gain : T("param_up_format_type_add_space").replace("<add_param>", gain);
    }
    return text;
}

std::array<ParamGain, 8> GetWearParamUpString(const Skills& skills, const Skills& ofWornPiece) {
    Map<int, int> total = GetParamUpTotal(skills);
    Map<int, int> worn = GetParamUpTotal(ofWornPiece);
    // If the worn piece raises types 5 and 2, and the other 1 and 5, the order is 2, 5, 1. Type 2
    // stays listed even though the other piece lacks it.
    Array<int> types = worn.keys().sorted();
    types.addAll(total.keys().where([&](int type) { return !worn.contains(type); }).sorted());

    std::array<ParamGain, 8> gains;
    // Types after the eighth are dropped, and places left over keep type 0.
    for (int i = 0; i < std::min(types.size(), int(gains.size())); ++i) gains[size_t(i)] = {types[i], total.get(types[i])};
    return gains;
}

String ExtGradeStr(int grade) {
    constexpr const char* kLetters[] = {"G", "F", "E", "D", "C", "B", "A", "S"};
    constexpr const char* kSigns[] = {"－", "  ", "＋"};  // the spaces take the place of a sign
    if (grade < GameDef::GRADE_G_MINUS || grade > GameDef::GRADE_S_PLUS) return "";
    // Three grades share a letter. Grade 6 gives 5 / 3 = 1, "F", and 5 % 3 = 2, the plus.
    return String(kLetters[(grade - 1) / 3]) + kSigns[(grade - 1) % 3];
}

// A missing record counts as grade 0.
String ExtGradeStr(const Ref<Common::SSvHeadcoachTactics>& tactics) { return ExtGradeStr(tactics ? tactics->grade : 0); }
String ExtGradeStr(const Ref<SSvPlayerDetail>& card) { return ExtGradeStr(card ? card->pl_gr : 0); }

String gradeMark(int grade) {
    // The trim removes the spaces that stand for a missing sign, so grade 5 is just "F".
    if (grade <= GameDef::GRADE_S_PLUS) return ExtGradeStr(grade).trim();
    // Counts up from S＋, so the next grade is "SS1"; anything beyond GRADE_SS9 is shown as that
    // grade.
    return Format::text("SS{0}", std::min<int>(grade, GameDef::GRADE_SS9) - GameDef::GRADE_S_PLUS);
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
