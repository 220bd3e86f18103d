#pragma once

// What can lie on a player's card, from the lowest to the uppermost. Parts that differ only by a number follow each other: the
// code adds 1 to get to the next.
namespace Palvo::Common::UI::PlayerParts {

// clang-format off
enum Part {
    Frame,
    // In the middle, in place of the player.
    Flag, Emblem, Training, Training2, TrainingLock, TrainingLock2, NoTraining, NoTraining2, Style, Tactic, NoPicture,
    // The player, his shirt, or how fit he is.
    Face, Shirt, Shirt2, Shirt3, Shirt4, PhotoFace, Cond,
    // What he is.
    PosIcon, Lv, Score, Career, ZMark, SkillRank, Caption, Caption2, ClubName, AbilityNames, NoEmblem, NoClub, NoBreak, BreakStars,
    // Marks beside and over him.
    Mark, Lock, Penalty, Points, Bonus, Cover, CoverIcon, CoverIcon2, CoverIcon3,
    CoverText, Stars, Name,
    Count,
};
// clang-format on

}  // namespace Palvo::Common::UI::PlayerParts
