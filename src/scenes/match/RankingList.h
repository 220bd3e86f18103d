#pragma once

#include "engine/Array.h"
#include "engine/ui.h"

namespace Palvo::HttpRequest {
struct SSvLeaguePlayerRanking;
}
namespace Palvo::Scenes::Shared {
class Emblem;
}

// The best players of a league: by goals, by assists or by their ratings.
namespace Palvo::Scenes::MatchResultRanking {

enum Ranking { Goal, Assist, Score };  // Score: the average of a player's ratings
using Rankings = Array<Ref<HttpRequest::SSvLeaguePlayerRanking>>;
String TitleOf(Ranking ranking);

struct RankingTitles : Component, OwnLook {
    ELEMENT(Label, mLabelRank, text("league_info_ranking"));
    ELEMENT(Label, mLabelPlayer, text("league_info_player_name"));
    ELEMENT(Label, mLabelVal);
    void Dress() override;
    void Set(Ranking ranking);
};

struct RankingCell : Component, OwnLook {
    ELEMENT(Label, mRank);
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mName);
    ELEMENT(Label, mScore);
    static void ShowAll(const engine::Element<List<RankingCell>>& list, const Rankings& rows, Ranking ranking);
    void Dress() override;

private:
    void Setup(const HttpRequest::SSvLeaguePlayerRanking& row, int index, Ranking ranking);
};

}  // namespace Palvo::Scenes::MatchResultRanking
