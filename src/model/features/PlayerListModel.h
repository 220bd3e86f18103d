#pragma once

#include "api/Team.h"
#include "model/ReplyModel.h"

namespace Palvo {

// The players of one of the user's lists, and what can be done with them. After a sale, the header counts up the money when
// the screen says so.
class PlayerListModel : public ReplyModel<HttpRequest::Team::TeamPlayerListResponse, Money::Later> {
public:
    using ReplyModel::ReplyModel;
    using Player = Ref<HttpRequest::SSvPlayerDetail>;

    bool IsRental(const Player& player) const;     // whether the other career has lent him
    bool IsINTLC(const Player& player) const;      // whether he plays for a country
    bool IsTROVEX(const Player& player) const;     // whether he is registered for the championship
    bool IsOrganized(const Player& player) const;  // whether he is kept from sale, or stands in a deck
    bool IsPreset(const Player& player) const;     // whether he plays in a line-up that is kept for later
    bool CanMove(const Player& player) const;      // whether he can go to another list
    bool CanSell(const Player& player) const;
    bool CanEnhance(const Player& player) const;
    bool IsNew(const Player& player) const;
    Array<int> DecksOf(const Player& player) const;

    void Remove(const Array<Player>& players);
    void Replace(const Player& player);  // takes what the server says of him now
};

}  // namespace Palvo
