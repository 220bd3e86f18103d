#pragma once

#include "api/Skit.h"

namespace Palvo::HttpRequest {
struct SSvGameGuide;
struct SSvPlayerDetail;
}  // namespace Palvo::HttpRequest

namespace sandbox {

class World;
struct Career;

// The secretary whom every club begins with.
constexpr int kSecretary = 1;
constexpr int kSecretaryModel = 4000000;

constexpr int kEventGuide = 4;  // the number of the guide that shows where events are

// A story of sandbox/content/skits in the language of the account: the script in NAME.skit, its words and whatever else it
// needs in NAME.rows. There, dialogs and prizes name a text by its id.
Ref<Palvo::HttpRequest::SSvSkitInfo> skit(World& world, const String& name);
Array<String> skitNames();
Ref<Palvo::HttpRequest::SSvGameGuide> guideOf(World& world, int id, const String& story);  // none once the user has seen it
void markGuideSeen(World& world, int id);                                                  // in the career in which it was shown

// The tutorial's stories by phase. One of them changes when the club is founded, and one when the first draw is made.
Array<Ref<Palvo::HttpRequest::SSvTutorialSkit>> tutorialSkits(World& world, bool isFounded = true);
// Who joins the club for what the user answers to the tutorial's two questions: each answer is 1 or 2.
Ref<Palvo::HttpRequest::SSvPlayerDetail> playerFor(World& world, int firstAnswer, int secondAnswer);
Array<Ref<Palvo::HttpRequest::SSvTutorialSkitPrize>> tutorialPrizes(World& world);  // the four who can join, with the answers

Ref<Palvo::HttpRequest::SSvDramaInfo> drama(World& world, const String& story);  // the story with its title

// Lets this player appear in a role, if the story has it.
void cast(Palvo::HttpRequest::SSvSkitInfo& skit, int role, const Palvo::HttpRequest::SSvPlayerDetail& player);
// Lets the script's command PICKUP present this player.
void introduce(World& world, Palvo::HttpRequest::SSvSkitInfo& skit, int playerId);
void castRival(Palvo::HttpRequest::SSvSkitInfo& skit, const Career& rival);  // lets the rival's captain appear in the story

}  // namespace sandbox
