#pragma once

#include "api/MasterIds.h"

// The items that are given and asked for in many places. Their names and pictures stand in items.rows.
namespace sandbox {

// Notes and proofs make players awaken. Both have three grades, which are called after rarities and medals.
constexpr int kNoteN = 10010001, kNoteR = 10010002, kNoteSR = 10010003;
constexpr int kProofBronze = 10010032, kProofSilver = 10010033, kProofGold = 10010034;

constexpr int kDrink = ItemDef::SCHEDULE_EN_1, kStrongDrink = ItemDef::SCHEDULE_EN_2;  // give energy for the schedule
constexpr int kEvolutionCrystal = 10020001;

constexpr int kGachaTicket = 11010001, kBoxTicket = 11010501;
constexpr int kManagerTicket = 11020001, kManagerExchangeTicket = 11020002, kPlayerExchangeTicket = 12000001;

}  // namespace sandbox
