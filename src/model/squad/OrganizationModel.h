#pragma once

#include "engine/Map.h"
#include "model/Model.h"
#include "model/SceneMode.h"
#include "model/UniformSetting.h"
#include "model/open/Organization.h"

namespace RORUR::Http {
struct Response;
}

namespace Palvo::HttpRequest {
struct SSvGameGuide;
struct SSvPlayerDetail;
struct SSvTeamDeckData;
struct TeamTopResponseBase;
}  // namespace Palvo::HttpRequest

namespace Palvo {

class TempDeck;

// The team on the organisation screen and on those that it opens: one's own, which can be arranged, or another one.
class OrganizationModel : public Model<OrganizationModel> {
public:
    using DisplayMode = Scenes::OrganizationTop::DisplayMode;
    using Team = Ref<HttpRequest::TeamTopResponseBase>;
    using Deck = Ref<HttpRequest::SSvTeamDeckData>;
    using Card = Ref<HttpRequest::SSvPlayerDetail>;
    using Reply = Ref<RORUR::Http::Response>;

    OrganizationModel(const Reply& reply, DisplayMode mode);
    // Takes a team that was loaded again; any reply that brings one will do.
    void UpdateModel(const Reply& reply, DisplayMode mode);
    // Any reply to a change of decks: takes over what it brings, here and in the decks that are being arranged.
    void SetResponse(const Reply& reply);

    Team Data, EnemyData;  // the user's team and an opponent; only the one that the screen shows is set
    DisplayMode mDisplayMode = DisplayMode::OrgTop;
    Scenes::Shared::Match::SceneMode mSceneMode = Scenes::Shared::Match::SceneMode::Normal;
    UniformSettingGroup mUniformSettingGroup;
    Map<int64_t, bool> m_newUid_read_dict;  // new players: whether they have been seen

    static bool IsOpponent(DisplayMode mode);
    bool IsStarChanllengeDispMode() const;

    Deck ActiveDeck() const;
    Deck activeDeck_includingOpponentScenes() const;  // the deck on the screen
    Ref<TempDeck> WorkingDeck() const;                // the active deck as it is being arranged; none for an opponent
    Array<Card> ShownCards() const;                   // the starters and the bench on the screen
    Card GetDetailData(int64_t uid) const;            // as the active deck has him now; none when he isn't the user's
    int ReserveCount() const;
    int PosCoin(bool isZIzavPlayer) const;                      // the user's coins in the career to which such a player belongs
    std::optional<int> GetScModeActPt(const Card& card) const;  // the matches that he has left in the event

    // The guide that explains a screen, found by the screen's id. Whoever has played it clears it.
    Ref<HttpRequest::SSvGameGuide> GetGameGuide(std::string_view sceneTag) const;
    bool HasGameGuide(std::string_view sceneTag) const;  // whether there is a guide that has something to play
    void ClearGameGuide(std::string_view sceneTag);
};

}  // namespace Palvo
