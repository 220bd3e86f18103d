#pragma once

#include "model/open/MatchFlow.h"

namespace Palvo {
class MatchResultModel;
}

// What a match has brought, from screen to screen: `MatchUtil::ChangeNextScene` knows the next one.
namespace Palvo::Scenes {

template <Palvo::Open::Id id>
struct ResultPage : Page<id> { Ref<MatchResultModel> mModel; };

// The first one asks the server for it.
template <Palvo::Open::Id id>
struct OutcomePage : MatchTop::MatchPage<id> { bool mJingleEnable = true; };
namespace MatchResult { using Builder = OutcomePage<"MatchResult">; }
namespace PvPMatchResult { using Builder = OutcomePage<"PvPMatchResult">; }
namespace MatchDetail { using Builder = ResultPage<"MatchDetail">; }
namespace MatchExp {
struct Builder : ResultPage<"MatchExp"> {
    bool isReturnFromOtherScene = false;             // that told all about one of the players
    int mPenaltiesTold = 0;
};
}  // namespace MatchExp
namespace SpMatchNationalExp { using Builder = ResultPage<"SpMatchNationalExp">; }
namespace MatchReward { using Builder = ResultPage<"MatchReward">; }
namespace MatchPoint { using Builder = ResultPage<"MatchPoint">; }

namespace PvPReward { using Builder = ResultPage<"PvPReward">; }
namespace MatchPvP::TROVEX::Reward { using Builder = ResultPage<"MatchPvP.TROVEX.Reward">; }
namespace EventTower::MatchReward { using Builder = ResultPage<"EventTower.MatchReward">; }
namespace NpcArena::MatchReward { using Builder = ResultPage<"NpcArena.MatchReward">; }
namespace EventCCT::MatchResult { using Builder = OutcomePage<"EventCCT.MatchResult">; }

namespace StarChallenge {
namespace MatchReward { using Builder = ResultPage<"StarChallenge.MatchReward">; }
namespace NationalMatch::Result { using Builder = ResultPage<"StarChallenge.NationalMatch.Result">; }
namespace TrainingMatch::SpecialBonus { using Builder = ResultPage<"StarChallenge.TrainingMatch.SpecialBonus">; }
namespace ChallengeMatch::SpecialBonus { using Builder = ResultPage<"StarChallenge.ChallengeMatch.SpecialBonus">; }
}  // namespace StarChallenge

}  // namespace Palvo::Scenes
