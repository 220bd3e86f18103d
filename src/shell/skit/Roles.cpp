// Who plays each role.
#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Skit.h"
#include "chara3d/MdlSetting.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "model/UniformSetting.h"
#include "shell/skit/Stage.h"

using PALVO::Server::Define::GameDef;
using namespace Palvo::HttpRequest;
using namespace Palvo::Base::Sim3D;

namespace Palvo::Base::Drama {
namespace {

// The choice also decides which data ModelOf() reads: OfHisOwn needs only the role's number and
// the skit's uniform, the others need the role's model_info, and the two kits a uniform as well.
enum Clothes { OfHisOwn, Kit, OpponentKit, Tuxedo, Suit, OfManager };

Clothes clothesOf(int role) {
    switch (role) {
        case GameDef::SKIT_ROLL_DRAMA_PLAYER:
        case GameDef::SKIT_ROLL_DRAMA_PLAYER_SUB:
        case GameDef::SKIT_ROLL_PICKUP_PLAYER:
        case GameDef::SKIT_ROLL_TUTO_GACHA_PLAYER:
        case GameDef::SKIT_ROLL_CAPTAIN:
        case GameDef::SKIT_ROLL_ZIZAV_RANDOM_PLAYER_1:
        case GameDef::SKIT_ROLL_ZIZAV_RANDOM_PLAYER_2:
        case GameDef::SKIT_ROLL_ZIZAV_FROM_KLD_PLAYER:
        case GameDef::SKIT_ROLL_EVENT_NURTURE_PLAYER:
        case GameDef::SKIT_ROLL_EVENT_NURTURE_LEARN_PLAYER: return Kit;
        case GameDef::SKIT_ROLL_TOWER_NPC_CAPTAIN:
        case GameDef::SKIT_ROLL_NPC_ARENA_EVENT_PRIZE_PLAYER:
        case GameDef::SKIT_ROLL_TRIAL_TOWER_NPC_CAPTAIN: return OpponentKit;
        case GameDef::SKIT_ROLL_SCOUT_PLAYER:
        case GameDef::SKIT_ROLL_ZIZAV_TUTO_SCOUT_PLAYER: return Suit;
        case GameDef::SKIT_ROLL_HEADCOACH:
        case GameDef::SKIT_ROLL_TOWER_PRIZE_HEADCOACH:
        case GameDef::SKIT_ROLL_EVENT_NURTURE_LEARN_HEADCOACH:
        case GameDef::SKIT_ROLL_TRIAL_TOWER_HEADCOACH_1:
        case GameDef::SKIT_ROLL_TRIAL_TOWER_HEADCOACH_2: return OfManager;
    }

    // The scouted player and the manager also lie between these numbers, but have been found above.
    bool isAwarded = role >= GameDef::SKIT_ROLL_LEAGUE_TOP_GOAL_PLAYER && role <= GameDef::SKIT_ROLL_LEAGUE_BEST11_11;
    // Both ends of the range count. A role whose number falls between them gets a tuxedo unless
    // the switch names it.
    return isAwarded ? Tuxedo : OfHisOwn;
}

// Without a uniform, it is the default kit.
Ref<UniformSetting> kitOf(const Ref<SSvTeamEditDispUniform>& uniform, bool isGk) {
    constexpr bool kHome = true;
    // Both ways build a home kit, even for the opponent's uniform; isGk is passed on in either
    // case.
    return uniform ? New<UniformSetting>(kHome, uniform, isGk) : New<UniformSetting>(kHome, isGk);
}

// Supporters, owners, reporters and others whom only stories know.
Ref<MdlSetting> characterOf(int role, const Ref<SSvTeamEditDispUniform>& uniform) {
    constexpr bool kIsGk = true;
    // Unlike a player, a character without a uniform gets null here and not the default kit.
    auto made = MdlSettingDramaChara(role, uniform ? kitOf(uniform, !kIsGk) : nullptr);
    // A negative BodyID is only logged, and the caller still receives the setting.
    if (made->BodyID < 0) logWarning(Format::text("Error unexpected chara_id. id:{0}", role));
    return made;
}

}  // namespace

Ref<MdlSetting> ModelOf(const SSvSkitInfo& skit, const SSvSkitRoll& roll) {
    int role = roll.roll_id;
    // Secretaries are settled before the clothes, since their looks come from secretary_model_id
    // and not from model_info.
    if (role == GameDef::SKIT_ROLL_SECRETARY) return MdlSettingSecretary(roll.secretary_model_id);
    if (role == GameDef::SKIT_ROLL_ZIZAV_SECRETARY)
        return MdlSettingSecretary(roll.secretary_model_id, MotionBundleType::Secretary2nd);

    Clothes clothes = clothesOf(role);
    // Has to come before the check of model_info, which these roles do without and would be warned
    // about for nothing.
    if (clothes == OfHisOwn) return characterOf(role, skit.uniform);

    if (!roll.model_info) logWarning(Format::text("対象ロールのモデル情報がありません. roll_id:{0}", role));
    // An empty model info takes the place of a missing one, so the role is still cast and the code
    // below can read looks without a test.
    auto looks = roll.model_info ? roll.model_info : New<SSvModelInfo>();
    if (clothes == OfManager) return MdlSettingManager(looks);
    if (clothes == Tuxedo) return MdlSettingPlayer(looks, BodyType::Tuxedo);
    if (clothes == Suit) return MdlSettingPlayer(looks, BodyType::Suit);

    // Only Kit and OpponentKit get this far. A new kind of clothes needs its own return above, or
    // it would end up in the opponent's uniform.
    auto& uniform = clothes == Kit ? skit.uniform : skit.opponent_uniform;
    bool isGk = looks->is_gk == 1;
    return MdlSettingPlayer(looks, kitOf(uniform, isGk));
}

}  // namespace Palvo::Base::Drama
