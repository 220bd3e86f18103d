#pragma once

#include "engine/Array.h"
#include "engine/ui.h"

namespace Palvo::HttpRequest {
struct SSvLeaguePlayerRanking;
}
namespace Palvo::Scenes::Shared {
class Emblem;
}

// The best players of a league by one of three things.
namespace Palvo::Scenes::MatchResultRanking {

enum Ranking { Goal, Assist, Score };
using Rankings = Array<Ref<HttpRequest::SSvLeaguePlayerRanking>>;
String TitleOf(Ranking ranking);

struct RankingTitles : Component {
    ELEMENT(Label, mLabelRank, text("league_info_ranking"), span(.16f));
    ELEMENT(Label, mLabelPlayer, text("league_info_player_name"), span(.62f));
    ELEMENT(Label, mLabelVal, span(.18f));
    void Set(Ranking ranking);
};

struct RankingCell : Component {
    ELEMENT(Label, mRank, span(.14f));
    ELEMENT(Shared::Emblem, mEmblemPi, span(.1f));
    ELEMENT(Label, mName, span(.54f));
    ELEMENT(Label, mScore, span(.18f));
    void Setup(const HttpRequest::SSvLeaguePlayerRanking& row, Ranking ranking);
};

}  // namespace Palvo::Scenes::MatchResultRanking
