#pragma once

// The text tables of the game, in the order in which they are read: the text of a later one holds over an earlier one.
inline constexpr const char* kTextTables[] = {"palvo_text", "common", "game_start", "title", "organization", "player_detail",
    "drama", "league", "home", "human_rsrc", "town", "player_list", "scout_contract", "manager_contract", "shop", "game_def",
    "tryout", "athlete_dev", "match_broadcasting", "match_common", "club_edit", "dialog", "uniform_number_edit", "sp_match",
    "mission", "rorizirodi", "option", "iap", "friend", "pvp", "event", "event_tower", "npc_arena", "wear", "auto_scheduling",
    "event_starchallenge", "room_match", "event_cct", "event_everybodyplays", "event_trial_tower"};
