#pragma once

// The cues of the sheets that screens load for themselves. Each enumeration has the name of its sheet. The system's sheet is in
// framework/sound/se_sys.h, those of a match and its chants are in match/sound. JIN_ begins the names of jingles.
namespace Palvo {

enum class se_abroad : int { SE_ABROAD_GO, SE_ABROAD_RETURN, SE_ABROAD_ABILITY_UP };
enum class se_gacha : int {
    JIN_GACHA_RARITY3,
    JIN_GACHA_RARITY4,
    JIN_GACHA_RARITY5,
    SE_GACHA_SHEET,
    SE_GACHA_STAR,
    SE_GACHA_STAMP,
    SE_GACHA_APPROACH,
    SE_GACHA_SIGNATURE
};
enum class se_match_result : int {
    JIN_MATCH_RESULT_WIN,
    JIN_MATCH_RESULT_LOSE,
    JIN_MATCH_RESULT_DRAW,
    SE_MATCH_RESULT_ITEM_GET_A,
    SE_MATCH_RESULT_ITEM_GET_B
};
enum class se_personnel : int { SE_PERSONNEL_REPORT, SE_PERSONNEL_SHUTTER };
enum class se_photo : int {
    SE_PHOTO_UNLOCK,
    SE_PHOTO_FOCUS,
    SE_PHOTO_SHUTTER,
    SE_PHOTO_BALL_VIBRATE,
    SE_PHOTO_BALL_CRACK,
    SE_PHOTO_WALL_BREAK,
    SE_PHOTO_PLAYER_CONFIRM
};
enum class se_star_challenge : int {
    SE_STAR_CHALLENGE_SELECT,
    JIN_STAR_CHALLENGE_10DAYS,
    JIN_STAR_CHALLENGE_100DAYS,
    JIN_STAR_CHALLENGE_R_SUCCESS,
    JIN_STAR_CHALLENGE_R_GOOD,
    SE_STAR_CHALLENGE_DECREASE,
    JIN_STAR_CHALLENGE_COMPLETE,
    SE_STAR_CHALLENGE_COMPLETE_FIN
};
enum class se_town : int { SE_TOWN_CONSTRUCTION, SE_TOWN_REMOVAL };
enum class se_training : int { SE_TRAINING_KAKUSEI, SE_TRAINING_SKILL_GET, SE_TRAINING_SKILL_INHERIT };

// A piece of music is a sheet of one cue.
enum class bgm_association : int { BGM_ASSOCIATION };
enum class bgm_drama_bad : int { BGM_DRAMA_BAD };
enum class bgm_drama_choice : int { BGM_DRAMA_CHOICE };
enum class bgm_drama_comical : int { BGM_DRAMA_COMICAL };
enum class bgm_drama_good : int { BGM_DRAMA_GOOD };
enum class bgm_drama_normal : int { BGM_DRAMA_NORMAL };
enum class bgm_drama_rival_1 : int { BGM_DRAMA_RIVAL_1 };
enum class bgm_drama_rival_2 : int { BGM_DRAMA_RIVAL_2 };
enum class bgm_drama_rival_3 : int { BGM_DRAMA_RIVAL_3 };
enum class bgm_main_1 : int { BGM_MAIN_1 };
enum class bgm_main_2 : int { BGM_MAIN_2 };
enum class bgm_main_3 : int { BGM_MAIN_3 };
enum class bgm_pvp_1 : int { BGM_PVP_1 };
enum class bgm_pvp_2 : int { BGM_PVP_2 };
enum class bgm_star_challenge : int { BGM_STAR_CHALLENGE };

}  // namespace Palvo
