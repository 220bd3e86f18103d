#pragma once

#include "api/Catalogue.h"

// Ids of the master data. Server and client agree on them, so they never change. Where a class has `kNames`, that text lists all
// ids with their names, in MasterIds.cpp, and only those that the code uses are constants as well.

struct TacticsDef {
    enum : int { BALANCE = 10001, CENTER_ATTACK, POSESSION, SIDE_ATTACK, COUNTER };
};

struct TownTileTypeDef {
    enum : int { NONE = 0, CLUB_HOUSE = 30000, STADIUM = 30001 };
};

struct SocialAchievementDef {
    enum : int { FIRST_SCOUT = 10001, FIRST_HEADCOACH_OFFER, FIRST_STADIUM_EQUIPMENT, FIRST_LEAGUE_CHAMPION, LEAGUE_10_WINS };
};

struct ShopitemCatalogDef {
    enum : int { SHOP_ITEM_1_A = 1000 };
};

struct ItemDef : Catalogue<ItemDef> {
    enum : int {
        SCHEDULE_EN_1 = 10010042,
        SCHEDULE_EN_2,
        SCHEDULE_EN_3,
        RING_ARENA,
        COIN_SP_BRONZE,
        COIN_SP_SILVER,
        COIN_SP_GOLD,
        TROPHY_BRONZE = 10010052,
        TROPHY_SILVER,
        TROPHY_GOLD,
        TROPHY_PLATINUM = 10010070,
    };
    static const char kNames[];
};

// Services that cost the paid currency.
struct ShopitemDef : Catalogue<ShopitemDef> {
    enum : int { TILE_SCHE_END_IMMEDIATE = 30, LOANDEAL_FIN_IMMEDIATE = 37 };
    static const char kNames[];
};

struct MessageDef : Catalogue<MessageDef> {
    static const char kNames[];
};
struct TownTileDef : Catalogue<TownTileDef> {
    static const char kNames[];
};
struct ClubTeamDef : Catalogue<ClubTeamDef> {
    static const char kNames[];
};
struct ClubTeamFilterDef : Catalogue<ClubTeamFilterDef> {
    static const char kNames[];
};
struct GachaDef : Catalogue<GachaDef> {
    static const char kNames[];
};
struct PrizepackDef : Catalogue<PrizepackDef> {
    static const char kNames[];
};
struct UserFlagDef : Catalogue<UserFlagDef> {
    static const char kNames[];
};
struct DbgFlagDef : Catalogue<DbgFlagDef> {
    static const char kNames[];
};
struct MissionConditionDef : Catalogue<MissionConditionDef> {
    static const char kNames[];
};
struct TimeRecoverDef : Catalogue<TimeRecoverDef> {
    static const char kNames[];
};
struct RorizirodiParamCalcValueDef : Catalogue<RorizirodiParamCalcValueDef> {
    static const char kNames[];
};
