#pragma once

#include "engine/Map.h"

#include <array>

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
namespace Common {
struct SSvHeadcoachTactics;
struct SSvPlayerSkillBase;
}  // namespace Common

// Parameters, positions and grades, as texts.
inline namespace SSvExt {

String GetParamNameFromType(int paramType);
String GetPosDetailName(int posDetailId);          // "CB"; "" for none
String GetParamUpString(int paramType, int gain);  // "Shoot +3"

// What skills add together, by parameter.
using Skills = Array<Ref<Common::SSvPlayerSkillBase>>;
Map<int, int> GetParamUpTotal(const Skills& skills);
String GetParamUpTotalString(const Skills& skills);

struct ParamGain {
    int type = 0, gain = 0;
};
// What a piece of gear raises through its skills, as numbers. The parameters of `ofWornPiece` come first, so that both pieces list
// them in the same order.
std::array<ParamGain, 8> GetWearParamUpString(const Skills& skills, const Skills& ofWornPiece = {});

String ExtGradeStr(int grade);  // "G－" to "S＋"
String ExtGradeStr(const Ref<Common::SSvHeadcoachTactics>& tactics);
String ExtGradeStr(const Ref<SSvPlayerDetail>& card);
String gradeMark(int grade);  // on cards and crests, where the grades above S＋ count too: "G－" to "SS9"

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
