/*
 * Turns the records of players, managers and agents, and the ids of secretaries and story roles,
 * into a MdlSetting, and its ids into the names of bundles. Where there is a record, looksOf
 * copies the ids; for a player made from a photo, setPhotoLooks then changes some of them, and
 * dressed adds the kit. The names are worked out from the fields at each call, so a setting has to
 * be complete before BundleNames is asked what to load. Functions that take a MdlSetting change
 * that very object and return it.
 */
#include "chara3d/MdlSetting.h"

#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/Player.h"
#include "api/SecondMode.h"
#include "chara3d/KitMaterials.h"
#include "chara3d/PhotoHead.h"
#include "engine/space/Quality.h"
#include "model/UniformSetting.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "ui/AbName.h"

namespace Palvo::Base::Sim3D {

using namespace HttpRequest;

String MdlSetting::BodyMdlName() const {
    if (BodyID < 0) return "";
    // The same id leads to another bundle when IsSecretary is set, so the flag has to be set along
    // with BodyID.
    return IsSecretary ? AbName::Model::Secratry(BodyID) : AbName::Model::Body(BodyID);
}

// A photo head wins over FaceID, which looksOf copies from the record in any case. Without this
// test, a face would be loaded that the head replaces.
String MdlSetting::FaceMdlName() const { return FaceID < 0 || RorizIrodiHead ? String("") : AbName::Model::Face(FaceID); }

String MdlSetting::HairMdlName() const {
    if (HairID < 0) return "";
    return HasEditHair ? AbName::ModelEdit::Hair(HairID) : AbName::Model::Hair(HairID);
}

// None is 0 here, not -1, and there is no test for it as there is for the other parts: AbName gets
// the 0 as well.
String MdlSetting::AcceMdlName() const { return HasEditAcce ? AbName::ModelEdit::Acce(AcceID) : AbName::Model::Acce(AcceID); }
String MdlSetting::SkinMatName() const { return SkinColor < 0 ? String("") : AbName::Model::SkinMat(SkinColor); }

Array<String> MdlSetting::BundleNames() const {
    Array<String> names = {BodyMdlName(), FaceMdlName(), HairMdlName(), AcceMdlName(), SkinMatName()};
    if (Uniform) names.addAll(KitMaterials::BundleNames(*Uniform, UniformNumber));
    names.addAll(Motions->BundleNames());
    // The parts that he doesn't have gave "" above. They are dropped here in one go, so that the
    // list has no empty names.
    return names.where([](const String& name) { return !name.empty(); });
}

namespace {

constexpr int kSuit = 2000000, kTuxedo = 3000000, kDoll = 6000000;  // bodies
constexpr int kNoNumber = -1;

// The records of managers and agents name the colours in another way than those of players, and have no body: they wear suits.
// A player's accessory is left out, since only players made from a photo wear theirs.
template <class From>
Ref<MdlSetting> looksOf(const From& from) {
    auto made = New<MdlSetting>();
    made->FaceID = from.face_id;
    made->HairID = from.hair_id;
    // The choice is made at compile time, by whether the record has a field hair_color_id. The
    // other branch is discarded for that type, so each may use fields that only its own records
    // have.
    if constexpr (requires { from.hair_color_id; }) {
        made->BodyID = kSuit;
        made->AcceID = from.accessory_id;
        made->SkinColor = from.skin_color_id;
        made->HairColor = from.hair_color_id;
    } else {
        made->BodyID = from.body_id;
        made->SkinColor = from.skin_color;
        made->HairColor = from.hair_color;
    }
    return made;
}

// The head that was made from his photo is only on the device where it was made. Elsewhere he has the looks of a stand-in.
void setPhotoLooks(MdlSetting& to, int64_t uniqueId, int acceId) {
    auto head = New<PhotoVantu::Head>();
    // On success, body, skin and hair colour stay those of the record. HairID keeps its number,
    // too, but with HasEditHair set it names a bundle of ModelEdit instead of Model.
    if (head->Load(uniqueId)) {
        to.RorizIrodiHead = head;
        to.AcceID = acceId;
        to.HasEditHair = true;
        to.HasEditAcce = true;
        return;
    }

    // The stand-in.
    to.BodyID = 1000000;
    // HasEditHair and HasEditAcce are still false on this path, so these ids are looked up among
    // the ordinary models. AcceID stays as looksOf left it.
    to.FaceID = 1100000300;
    to.HairID = 4200600;
    to.SkinColor = 1;
    to.HairColor = 7;
}

// The uniform may be null: BundleNames then lists nothing of a kit and doesn't look at the number.
Ref<MdlSetting> dressed(Ref<MdlSetting> setting, const Ref<UniformSetting>& uniform, int number) {
    setting->Uniform = uniform;
    setting->UniformNumber = number;
    return setting;
}

}  // namespace

Ref<MdlSetting> MdlSettingPlayer(const Ref<SSvPlayerDetail>& card, const Ref<UniformSetting>& uniform) {
    auto made = looksOf(*card);
    made->IsGK = IsGK(card);
    if (IsRorizirodi(card)) setPhotoLooks(*made, card->uniq_id, card->acce_id);
    // Unlike the overloads below, this one passes on the shirt number, which BundleNames splits
    // into digits.
    return dressed(made, uniform, card->number);
}

Ref<MdlSetting> MdlSettingPlayer(const Ref<SSvPlayerDetailDisplay>& card, const Ref<UniformSetting>& uniform) {
    auto made = looksOf(*card);
    made->IsGK = IsGK(card);
    return dressed(made, uniform, kNoNumber);
}

Ref<MdlSetting> MdlSettingPlayer(const Ref<SSvModelInfo>& model, const Ref<UniformSetting>& uniform) {
    auto made = looksOf(*model);
    made->IsGK = model->is_gk == 1;
    if (IsRorizirodi(model)) setPhotoLooks(*made, model->photo_uniq_id, model->acce_id);
    return dressed(made, uniform, kNoNumber);
}

Ref<MdlSetting> MdlSettingPlayer(const Ref<SSvModelInfo>& model, BodyType clothes) {
    auto made = MdlSettingPlayer(model, Ref<UniformSetting>());
    if (clothes != BodyType::Normal) made->BodyID = clothes == BodyType::Suit ? kSuit : kTuxedo;
    return made;
}

Ref<MdlSetting> MdlSettingShow(const Ref<SSvPlayerDetail>& card, const Ref<UniformSetting>& uniform) {
    return WithShowMotions(MdlSettingPlayer(card, uniform), card);
}

Ref<MdlSetting> WithShowMotions(const Ref<MdlSetting>& player, const Ref<SSvPlayerDetail>& card) {
    String motions = AbName::Motion::Show(card->d_id, card->pos_id);
    // Without motions for this card, the player keeps both the bundle and the DefaultMotion that
    // he has.
    if (motions.empty()) return player;
    player->Motions = New<MotionBundlePlayerDetail>(motions);
    player->DefaultMotion = Motion::None;  // the show has a start of its own
    return player;
}

Ref<MdlSetting> MdlSettingRorizIrodi(
    const Ref<SSvPlayerDetail>& card, const Ref<UniformSetting>& uniform, const Ref<PhotoVantu::Head>& head) {
    auto made = looksOf(*card);
    made->AcceID = card->acce_id;
    made->HasEditHair = true;
    made->HasEditAcce = true;
    made->RorizIrodiHead = head;
    made->IsGK = IsGK(card);
    return dressed(made, uniform, kNoNumber);
}

Ref<MdlSetting> MdlSettingManager(int headcoachId) {
    auto row = GetHeadCoachBase(headcoachId);
    // For an id without a row, face, hair and skin stay -1. Their names are then empty, and
    // BundleNames leaves them out.
    auto made = row ? looksOf(*row) : New<MdlSetting>();
    made->BodyID = kSuit;  // also of an unknown manager
    return made;
}

Ref<MdlSetting> MdlSettingManager(const Ref<SSvModelInfo>& model) {
    auto made = looksOf(*model);
    // The record has the form of a player's, so looksOf gives it the body from the record and no
    // accessory. Both are put right for a manager here.
    made->BodyID = kSuit;
    made->AcceID = model->acce_id;
    return made;
}

Ref<MdlSetting> MdlSettingZMAgent(const Ref<SSvZMAgentInfo>& agent) { return looksOf(*agent); }

Ref<MdlSetting> MdlSettingSecretary(int modelId, MotionBundleType motions) {
    auto made = New<MdlSetting>();
    made->BodyID = modelId;
    made->IsSecretary = true;
    made->Motions = New<MotionBundle>(motions);
    return made;
}

Ref<MdlSetting> MdlSettingDoll(const Ref<UniformSetting>& uniform) {
    auto made = New<MdlSetting>();
    made->BodyID = kDoll;
    made->Motions = New<MotionBundle>(MotionBundleType::Doll);
    // Takes the bundles of the digits 0 and 1.
    constexpr int kNumber = 10;
    return dressed(made, uniform, kNumber);
}

Ref<MdlSetting> MdlSettingDramaChara(int role, const Ref<UniformSetting>& uniform) {
    using enum MotionBundleType;
    constexpr struct {
        int role, body;
        MotionBundleType motions;
    } kRoles[] = {
        {GameDef::SKIT_ROLL_RIVAL_SECRETARY, 5000001, Common},
        {GameDef::SKIT_ROLL_SUPPORTER, 5000000, Common},
        {GameDef::SKIT_ROLL_MC, 2000001, Common},
        {GameDef::SKIT_ROLL_RIVAL_OWNER1, 5000001, Common},
        {GameDef::SKIT_ROLL_RIVAL_OWNER2, 5000002, Common},
        {GameDef::SKIT_ROLL_RIVAL_OWNER3, 5000003, Common},
        {GameDef::SKIT_ROLL_RIVAL_OWNER4, 5000004, Common},
        {GameDef::SKIT_ROLL_RIVAL_OWNER5, 5000006, Secretary},
        {GameDef::SKIT_ROLL_RIVAL_OWNER6, 5000005, Common},
        {GameDef::SKIT_ROLL_PRESIDENT, 5000007, Common},
        {GameDef::SKIT_ROLL_ZIZAV_SUPPORTER, 5000008, Common},
        {GameDef::SKIT_ROLL_ZIZAV_MC, 2000002, Common},
        {GameDef::SKIT_ROLL_DOCTOR, 7000001, Common},
        {GameDef::SKIT_ROLL_AGENT, 7000002, Common},
        {GameDef::SKIT_ROLL_FEMALE_SUPPORTER, 4000500, Secretary},
        {GameDef::SKIT_ROLL_ROOKIE_REPORTER, 4000600, RookieReporter},
        {GameDef::SKIT_ROLL_VENDOR, 4000400, Vendor},
    };

    // A role that isn't in the table keeps BodyID -1 and the common motions, so no body is listed
    // for it.
    auto made = New<MdlSetting>();
    for (auto& row : kRoles)
        if (row.role == role) {
            // IsSecretary stays false, even for the rows with a secretary's motions, so all these
            // ids go through AbName::Model::Body.
            made->BodyID = row.body;
            made->Motions = New<MotionBundle>(row.motions);
        }

    // Of all roles, only the second career's supporter wears the club's kit.
    if (role != GameDef::SKIT_ROLL_ZIZAV_SUPPORTER) return made;
    constexpr int kUnnumbered = 0;  // no number below 1 is shown
    return dressed(made, uniform, kUnnumbered);
}

Ref<MdlSetting> SeenFromAfar(const Ref<MdlSetting>& person) {
    // Set in the person himself, so everyone who shares this setting gets the coarser head. With a
    // graphics card, HeadLevel stays as it was.
    if (engine::Quality::current().software) person->HeadLevel = 1;
    return person;
}

}  // namespace Palvo::Base::Sim3D
