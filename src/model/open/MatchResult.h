#pragma once

#include "model/open/Page.h"

namespace Palvo {
class MatchResultModel;
}

// What a match has brought, from screen to screen: `MatchUtil::ChangeNextScene` knows the next one.
namespace Palvo::Scenes {

template <Palvo::Open::Id id>
struct ResultPage : Page<id> { Ref<MatchResultModel> mModel; };

namespace MatchResult { using Builder = ResultPage<"MatchResult">; }
namespace PvPMatchResult { using Builder = ResultPage<"PvPMatchResult">; }
namespace MatchDetail { using Builder = ResultPage<"MatchDetail">; }
namespace MatchExp { using Builder = ResultPage<"MatchExp">; }
namespace SpMatchNationalExp { using Builder = ResultPage<"SpMatchNationalExp">; }
namespace MatchReward { using Builder = ResultPage<"MatchReward">; }
namespace MatchPoint { using Builder = ResultPage<"MatchPoint">; }

namespace PvPReward { using Builder = ResultPage<"PvPReward">; }
namespace MatchPvP::TROVEX::Reward { using Builder = ResultPage<"MatchPvP.TROVEX.Reward">; }
namespace EventTower::MatchReward { using Builder = ResultPage<"EventTower.MatchReward">; }
namespace NpcArena::MatchReward { using Builder = ResultPage<"NpcArena.MatchReward">; }
namespace EventCCT::MatchResult { using Builder = ResultPage<"EventCCT.MatchResult">; }

namespace StarChallenge {
namespace MatchReward { using Builder = ResultPage<"StarChallenge.MatchReward">; }
namespace NationalMatch::Result { using Builder = ResultPage<"StarChallenge.NationalMatch.Result">; }
namespace TrainingMatch::SpecialBonus { using Builder = ResultPage<"StarChallenge.TrainingMatch.SpecialBonus">; }
namespace ChallengeMatch::SpecialBonus { using Builder = ResultPage<"StarChallenge.ChallengeMatch.SpecialBonus">; }
}  // namespace StarChallenge

}  // namespace Palvo::Scenes
