/*
 * Turns the ids and colours of a server reply into a kit: three texture names with four colour
 * numbers each, a squad number colour and a sponsor's mark. A constructor that gets a reply tries
 * the ready-made set first, and reads loose parts or falls back to the default kit when no set is
 * in use. The set id decides more than the textures, because ColorsOf reads the same numbers as
 * written-out colours with a set and as palette numbers without one. Set id and colours therefore
 * have to change together. IsHome and IsGK must be known before a set is applied, since they
 * choose its columns.
 */
#include "model/UniformSetting.h"

#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/Kit.h"
#include "api/MasterClub.h"
#include "api/MasterTown.h"
#include "api/Player.h"
#include "engine/Log.h"
#include "framework/ab/Manager.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"

namespace Palvo {

using namespace HttpRequest;

namespace {

// These dress the default kit and also stand in for a texture that can't be found. nameOrDefault
// returns them without looking them up.
constexpr const char *DEFAULT_SHT = "tex_ch_sht_1000000_dif.psd", *DEFAULT_PNT = "tex_ch_pnt_1000000_dif.psd",
                     *DEFAULT_SOX = "tex_ch_sox_1000000_dif.psd", *DEFAULT_SPN = "tex_bg_cmn_sponsor_00000000_alp.psd";

// The lookup serves as a test of existence, and its result is dropped.
String nameOrDefault(const String& name, const char* defaultName) {
    if (RORUR::Ab::Manager::GetData(name)) return name;
    logWarning("AssetBundleData:", name, "は存在しません.");
    return defaultName;
}

// The id is kept even when its row or texture is missing, so ID can name one part while TexName
// shows the default one. Colours aren't touched here.
void setPart(UniformSetting::Part& part, int id, const char* defaultName) {
    auto row = GetClubEditUniform(id);
    part.ID = id;
    part.TexName = row ? nameOrDefault(row->asset_id + ".psd", defaultName) : defaultName;
}

// SetUniformSetID pairs these with Sht, Pnt and Sox by index, so the order matters.
struct Side {
    UniformSetting::Part parts[3];  // shirt, pants and socks
    int numColor;
};

// The row of a set has fields such as h_gk_shirt_col_1 for each of the four kits: home and away, of the team and its keeper.
// Its parts have no ids, so these are 0.
Side sideOf(const Common::SSvClubEditUniformSetBase& set, bool isHome, bool isGk) {
// The field names are pasted together by the preprocessor: PART(a_gk, pants) reads
// a_gk_pants_asset_id and a_gk_pants_col_1 to a_gk_pants_col_4.
#define PART(side, part)                                                                                               \
    {                                                                                                                  \
        0, set.side##_##part##_asset_id + ".psd", {                                                                    \
            set.side##_##part##_col_1, set.side##_##part##_col_2, set.side##_##part##_col_3, set.side##_##part##_col_4 \
        }                                                                                                              \
    }
#define SIDE(side) \
    Side { {PART(side, shirt), PART(side, pants), PART(side, sox)}, set.side##_num_col }
    if (isHome) return isGk ? SIDE(h_gk) : SIDE(h);
    return isGk ? SIDE(a_gk) : SIDE(a);
#undef SIDE
#undef PART
}

}  // namespace

// Recolours a new default home kit, so no other kit changes. As that kit has no set, the grey is
// looked up in the palette.
Ref<UniformSetting> UniformSetting::Umpire() {
    constexpr int kColor = ColorDef::UC_Gray1;
    auto made = Home();
    for (auto* part : {&made->Sht, &made->Pnt, &made->Sox}) part->Colors = {kColor, kColor, kColor, 0};
    return made;
}

UniformSetting::UniformSetting(bool isHome, bool isGk) : IsHome(isHome), IsGK(isGk) { SetDefault(); }

// `uniform` must not be null, as it is read at once. A kit from a set returns before SetSpnID, so
// UseSpn() stays false for it.
UniformSetting::UniformSetting(bool isHome, const Ref<SSvTeamEditDispUniform>& uniform, bool isGk) : IsHome(isHome), IsGK(isGk) {
    SetUniformSetID(uniform->uniform_pack_id);
    if (UseUniformSet()) return;  // the set has brought everything

    auto& u = *uniform;
    // Each inner list gives three colours, and the fourth becomes 0.
    setParts(u.shirt_id, u.pants_id, u.sox_id,
        {{{u.shirt_color_1, u.shirt_color_2, u.shirt_color_3}, {u.pants_color_1, u.pants_color_2, u.pants_color_3},
            {u.sox_color_1, u.sox_color_2, u.sox_color_3}}},
        u.gk_color);
    SetSpnID(u.sponser_id);
}

// `team` must not be null. The sponsor comes separately, and like the number colour of the team it
// is used only without a set.
UniformSetting::UniformSetting(bool isHome, const Ref<SSvTeamEditInfo>& team, int sponsorId, bool isGk)
    : IsHome(isHome), IsGK(isGk) {
    SetUniformSetID(team->uni_pack_id);
    if (UseUniformSet()) return;  // the set has brought everything

    auto& t = *team;
    setParts(t.uni_id, t.pants_id, t.sox_id,
        {{{t.uni_color1, t.uni_color2, t.uni_color3}, {t.pants_color1, t.pants_color2, t.pants_color3},
            {t.sox_color1, t.sox_color2, t.sox_color3}}},
        t.gk_color);
    SetSpnID(sponsorId);
    UniNumColor = t.uni_num_color;
}

UniformSetting::UniformSetting(bool isHome, int setId, const Ref<SSvTeamEditUniform>& parts) : IsHome(isHome), IsGK(false) {
    SetUniformSetID(setId);
    // If the id was above 0 but unknown, SetDefault has already run. The kit then stays the
    // default one when there are no parts, and otherwise the parts replace its textures and
    // colours.
    if (UseUniformSet() || !parts) return;
    auto colors = [](const Array<int>& list) { return std::array{list.get(0), list.get(1), list.get(2), 0}; };
    constexpr int kGkColor = 0;  // has no effect, since this kit is never a keeper's
    setParts(parts->shirt_id, parts->pants_id, parts->sox_id,
        {colors(parts->shirt_color_list), colors(parts->pants_color_list), colors(parts->sox_color_list)}, kGkColor);
}

UniformSetting::UniformSetting(bool isHome, const Ref<SSvPlayerDetailDisplay>& card)
    : IsHome(isHome), IsGK(card->pd_id == GameDef::POS_DETAIL_GK) {
    SetUniformSetID(card->uni_set_id);
    // Needed for an id below 1, which SetUniformSetID merely stores without dressing the kit.
    if (!UseUniformSet()) SetDefault();
}

// Resets all but IsHome and IsGK. The textures are assigned directly, so the ids below are never
// looked up.
void UniformSetting::SetDefault() {
    // Whatever these ids say, the default kit has the same textures at home and away.
    constexpr int kAwayShirt = 10000042, kAwayPants = 30000002, kAwaySocks = 20000002;
    Sht = {IsHome ? 0 : kAwayShirt, DEFAULT_SHT, {}};
    Pnt = {IsHome ? 0 : kAwayPants, DEFAULT_PNT, {}};
    Sox = {IsHome ? 0 : kAwaySocks, DEFAULT_SOX, {}};
    // At home the colours stay 0. Without this block an away kit would have the same textures and
    // colour numbers as a home kit.
    if (!IsHome) {
        constexpr int kPink = ColorDef::UC_Pink3;
        constexpr int kGray = ColorDef::UC_Gray4;
        Sht.Colors = {kPink, kGray, kGray, 0};
        Pnt.Colors = {kPink, kPink, kPink, 0};
        Sox.Colors = {kGray, kGray, kGray, 0};
    }
    SpnTexName = {};
    // Clearing the set id makes ColorsOf read the colours above as palette numbers.
    mSpnID = mSetID = UniNumColor = 0;
}

void UniformSetting::setParts(int shtId, int pntId, int soxId, const std::array<std::array<int, 4>, 3>& colors, int gkColor) {
    SetShtID(shtId);
    SetPntID(pntId);
    SetSoxID(soxId);
    Sht.Colors = colors[0];
    Pnt.Colors = colors[1];
    Sox.Colors = colors[2];
    // Must come after the colours of the parts, which it replaces. With a gkColor of 7 each part
    // gets {7, 7, 7, 0}, while the textures stay those of the team.
    if (IsGK) Sht.Colors = Pnt.Colors = Sox.Colors = {gkColor, gkColor, gkColor, 0};
}

// These three change id and texture but neither the colours nor the set id. On a kit from a set,
// ColorsOf goes on reading the colours as those of a set.
void UniformSetting::SetShtID(int id) { setPart(Sht, id, DEFAULT_SHT); }
void UniformSetting::SetPntID(int id) { setPart(Pnt, id, DEFAULT_PNT); }
void UniformSetting::SetSoxID(int id) { setPart(Sox, id, DEFAULT_SOX); }

// The colours of a set are written out, and all others are numbers of the palette. A set that names none has ColorDef's
// default colours.
std::array<Color, 4> UniformSetting::ColorsOf(const Part& part) const {
    // Decided for each part, and only if all four numbers are 0. In a set, {255000000, 0, 0, 0}
    // isn't the default: its zeros are converted like any other colour.
    bool isDefault = UseUniformSet() && part.Colors == std::array{0, 0, 0, 0};
    std::array<Color, 4> colors;
    for (int i = 0; i < 4; ++i) {
        int color = part.Colors[size_t(i)];
        colors[size_t(i)] = isDefault         ? ColorDef::GetUniformSetDefaultColor(i)
                            : UseUniformSet() ? ColorDef::GetUniformSetColor(color)
                                              : ColorDef::GetUniformColor(color);
    }
    return colors;
}

// The id is stored even if there is no such sponsor, so UseSpn() is true for any id above 0 and
// the default mark is shown. Unlike the asset ids of parts, uniform_name gets no ".psd" added.
void UniformSetting::SetSpnID(int id) {
    auto sponsor = ExtGetSponsor(id);
    mSpnID = id;
    SpnTexName = nameOrDefault(sponsor ? sponsor->uniform_name : DEFAULT_SPN, DEFAULT_SPN);
}

// An id below 1 ends the use of a set but leaves textures and colours as they were, so the caller
// has to assign them next. The sponsor is kept unless the set is unknown.
void UniformSetting::SetUniformSetID(int id) {
    mSetID = id;
    if (id < 1) return;
    auto set = GetClubEditUniformSetBase(id);
    if (!set) return SetDefault();  // which also forgets the id

    auto [parts, numColor] = sideOf(*set, IsHome, IsGK);
    for (auto [mine, given] : {std::pair(&Sht, &parts[0]), {&Pnt, &parts[1]}, {&Sox, &parts[2]}}) {
        mine->TexName = given->TexName;  // the id stays, since the set has none
        mine->Colors = given->Colors;
    }
    UniNumColor = numColor;
}

// The check is needed because the constructor reads the uniform without testing it. The keeper has
// a kit object of his own: from a set it takes the keeper's columns, otherwise the team's textures
// in gk_color.
UniformSettingGroup::UniformSettingGroup(const Ref<SSvTeamEditDispUniform>& uniform)
    : mDefault(uniform ? UniformSetting::Home(uniform) : UniformSetting::Home()),
      mGk(uniform ? UniformSetting::HomeGk(uniform) : UniformSetting::HomeGk()) {}

}  // namespace Palvo
