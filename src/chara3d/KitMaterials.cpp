/*
 * Colours the materials of a kit and sets how they shine by day and by night. The constructor
 * copies the common materials of shirt, pants and socks, gives them the kit's textures and
 * colours, and passes them through SetShaderParam, which picks a row of gloss values by the
 * shader's name and the light. Digits are copies, too, but each is made when it is first asked
 * for. The bundles that BundleNames lists have to be loaded before that, as a material that isn't
 * found stays none.
 */
#include "chara3d/KitMaterials.h"

#include "api/ColorDef.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "framework/ab/Manager.h"
#include "model/UniformSetting.h"

namespace Palvo {

using RORUR::Ab::Manager;

// ---- Light

namespace {

// The tables below fill these fields by position, so a field that is added or moved needs the same
// change in every row.
struct Gloss {
    float HalfLambert, SpecPower;
    Color SpecColor;
    float Shininess, RimIntensity;
    Color RimColor;
    float RimPower;
    Color FillLightColor;
    float FillPower;
};

constexpr Color kSun = {.902f, .824f, .588f, 1}, kGold = {.667f, .627f, .314f, 1}, kGrass = {.314f, .706f, .392f, 1},
                kShine = {.275f, .235f, .196f, 1}, kWhite = {1, 1, 1, 1}, kTeal = {.157f, .588f, .667f, 1},
                kGreyGreen = {.357f, .447f, .431f, 1};

// Each has a row for the day, and one for the night.
// clang-format off
//   HalfLambert SpecPower SpecColor Shininess RimIntensity RimColor RimPower FillLightColor FillPower
constexpr Gloss kUniform[] = {
    {.4f,        .05f,     kSun,     .1f,      .1f,         kGold,   3,       kGrass,        .5f},
    {.3f,        .05f,     kSun,     .1f,      .3f,         kGold,   3,       kGrass,        .4f},
};
constexpr Gloss kHair[] = {
    {.5f,        .05f,     kSun,     10,       .5f,         kGold,   5,       kGrass,        .2f},
    {.3f,        .02f,     kSun,     8,        .3f,         kGold,   3,       kGrass,        .3f},
};
constexpr Gloss kSkin[] = {
    {.4f,        .5f,      kWhite,   10,       1,           kShine,  4.5f,    kTeal,         1},
    {.35f,       .5f,      kWhite,   10,       1,           kShine,  4.5f,    kGreyGreen,    2},
};
// clang-format on

}  // namespace

void SetShaderParam(Material& material, STADIUM_SHADER_TYPE light) {
    // The light is the index of a row, and each table has two. A value such as 2, cast from a
    // number, would read past the end, so it counts as the day.
    if (light > STADIUM_SHADER_TYPE::NIGHT) {
        logWarning("MatchStadiumExtensions::GetUniformShaderParam : Undefined shader param of stadium_type[", int(light),
            "], using default instead. \n");
        light = STADIUM_SHADER_TYPE::DAY;
    }

    const Gloss* rows = kUniform;
    // Only the beginning is compared, so all shaders whose names start this way get the skin's
    // rows. Hair needs the exact name, and any other shader keeps the rows of cloth.
    if (material.shader.startsWith("Palvo/Skin")) rows = kSkin;
    else if (material.shader == "Palvo/Hair") rows = kHair;
    const Gloss& gloss = rows[int(light)];

    material.SetFloat("_HalfLambert", gloss.HalfLambert);
    material.SetFloat("_SpecPower", gloss.SpecPower);
    material.SetColor("_SpecColor", gloss.SpecColor);
    material.SetFloat("_Shininess", gloss.Shininess);
    material.SetFloat("_RimIntensity", gloss.RimIntensity);
    material.SetColor("_RimColor", gloss.RimColor);
    material.SetFloat("_RimPower", gloss.RimPower);
    material.SetColor("_FillLightColor", gloss.FillLightColor);
    material.SetFloat("_FillPower", gloss.FillPower);
}

// ---- Kits

// In the order of UniformSetting::ColorsOf().
constexpr const char* kColorNames[] = {"_BaseColor", "_RColor", "_GColor", "_BColor"};

// Keepers wear materials of their own, "hk"; "hm" is for all others.
static String nameOf(const char* part, const UniformSetting& kit) {
    // The shirt of a keeper, for one, gives mat_ch_sht_high_hk_dif.mat.
    return Format::text("mat_ch_{0}_high_{1}_dif.mat", part, kit.IsGK ? "hk" : "hm");
}

static String digitName(int value, const UniformSetting& kit) {
    return Format::text("mat_ch_num_{0:D2}_{1}_alp.mat", value, kit.IsGK ? "hk" : "hm");
}

Array<String> KitMaterials::BundleNames(const UniformSetting& kit, int number) {
    Array<String> names = {
        nameOf("sht", kit), kit.Sht.TexName, nameOf("pnt", kit), kit.Pnt.TexName, nameOf("sox", kit), kit.Sox.TexName};
    if (kit.UseSpn()) names.add(kit.SpnTexName);  // the sponsor's mark

    // Of a number above 99 only the last two digits are shown.
    if (number >= 0) names.add(digitName(number % 10, kit));
    // 7 has no tens digit, 10 adds the digits 0 and 1, and 105 adds just 5, since 105 % 100 is 5.
    // For 11 the same name is in the list twice. The remainder of -1 is negative, so no number
    // adds nothing here either.
    bool hasTens = number % 100 >= 10;
    if (hasTens) names.add(digitName(number / 10 % 10, kit));
    return names;
}

KitMaterials::KitMaterials(const Ref<UniformSetting>& kit, STADIUM_SHADER_TYPE light) : mKit(kit), mLight(light) {
    auto make = [&](const char* name, const UniformSetting::Part& part) {
        auto common = Manager::LoadAsset<Material>(nameOf(name, *kit));
        if (!common) return Ref<Material>();
        // Works on a copy, since other kits start from the same loaded material and would
        // otherwise get these colours, too.
        auto made = common->Copy();
        if (auto pattern = Manager::LoadAsset<engine::Texture>(part.TexName)) made->SetTexture("_MainTex", pattern);
        auto colors = kit->ColorsOf(part);
        // kColorNames has four names, so ColorsOf must not give more than four colours.
        for (size_t i = 0; i < colors.size(); ++i) made->SetColor(kColorNames[i], colors[i]);
        SetShaderParam(*made, light);
        return made;
    };

    shirt = make("sht", kit->Sht);
    pants = make("pnt", kit->Pnt);
    socks = make("sox", kit->Sox);
    if (shirt && kit->UseSpn()) shirt->SetTexture("_DecalTex", Manager::LoadAsset<engine::Texture>(kit->SpnTexName));
}

// The value is an index into mDigits and has to be from 0 to 9. The reference is to the slot
// itself, so it is good for as long as this object lives.
const Ref<Material>& KitMaterials::digit(int value) {
    Ref<Material>& made = mDigits[value];
    if (made) return made;

    auto common = Manager::LoadAsset<Material>(digitName(value, *mKit));
    // The slot stays empty, so a later call tries again and finds the material if it has been
    // loaded by then.
    if (!common) return made;

    made = common->Copy();
    made->SetColor("_TintColor", ColorDef::GetUniformColor(mKit->UniNumColor));
    SetShaderParam(*made, mLight);
    return made;
}

}  // namespace Palvo
