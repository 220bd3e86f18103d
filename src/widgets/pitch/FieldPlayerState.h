#pragma once

#include "engine/Object.h"

#include <cstdint>
#include <optional>

namespace Palvo::HttpRequest {
struct SSvMatchResultPlayerExp;
struct SSvPlayerDetail;
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::Organization {

// What a player has learnt in a match: a gauge that fills, level by level. Its functions are in FieldLevelUp.cpp.
struct Growth {
    bool isShown = false;
    bool isEnd = true;             // the gauge has nothing left to fill
    bool isFinished = false;       // he will never grow again
    bool isGaugeHidden = false;    // his card still shows the level that he has reached
    int from = 0, to = 0;          // his levels before and after the match
    int level = 0, lvMax = 0;      // the level that the gauge has reached, and his highest
    float amount = 0, target = 0;  // how much of the way to the next level is done: now, and at the end
    double restsUntil = 0;         // the time when the gauge goes on, after a new level

    Growth() = default;
    // `isFilled`: the gauge begins as it is after the match, and doesn't move.
    Growth(const HttpRequest::SSvPlayerDetail& player, const HttpRequest::SSvMatchResultPlayerExp& exp, bool isFilled);
    bool Step();  // goes on by a frame; false while it rests
    bool hasGauge() const { return isShown && !isGaugeHidden; }
    bool isMax() const { return isFinished || level >= lvMax; }
    bool hasNews() const { return isFinished || level > from; }  // a new level, or that it was his last growth
};

// What a pitch shows on a player beyond his card. It follows him from icon to icon, and off the bench page and back.
struct FieldPlayerState : Object {
    struct Effect {
        bool isHighlighted = false;
        double since = 0, until = 0;
    };
    Effect effects[3];  // each at its FieldPlayerIcon::Ability
    uint8_t combo = 0;  // a FieldPlayerIcon::FComboEffectType
    uint8_t marks = 0;  // a bit for each FieldPlayerIcon::Mark
    Growth growth;

    // The matches that he may still play in the star challenge, once a match has changed their number.
    std::optional<int> playableBefore, playable;
};

}  // namespace Palvo::Scenes::Organization
