// The winners of a competition, shown to a user who hasn't watched the final.
#include "api/ColorDef.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/PopUps.h"
#include "model/open/Match.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchResultChampionship {
namespace {

// Lays the winners' panel over an empty view, filled with the match, team, emblem and colour that
// the caller has put into the builder. The panel's callback ends the scene.
struct View : DaskExtensions::ViewBase {};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Tells the panel whether the emblem id stands for a flag.
        bool isFlag = IsSpNational(mBuilder->m_match_scenemode);
        auto* winners = CreateFromTemplate<MatchUIWinners>("Prefabs/FootballMatch/Winners", Look::Panel, &mView->node());
        winners->SetWinner({mBuilder->m_match_info, mBuilder->m_team_info, mBuilder->m_team_emblem_id, isFlag,
            ColorDef::GetUniformColor(mBuilder->m_team_color)});
        winners->ShowWith({}, bind(this, [this] {
            // Runs before Close(), while the scene is still open.
            mBuilder->m_end_animation_action();
            Close();
        }));
    }
};

SCREEN("Prefabs/Match/match_result_championship", .look = Look::Panel)

}  // namespace
}  // namespace Palvo::Scenes::MatchResultChampionship
