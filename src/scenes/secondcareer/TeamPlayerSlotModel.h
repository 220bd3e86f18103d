#pragma once

#include "api/ZIzavHumanRsrc.h"
#include "engine/Routine.h"
#include "model/Model.h"
#include "model/UniformSetting.h"

namespace Palvo::Scenes::ZIzavHumanResource {

// A place for one player on loan, which medals open.
struct PlayerSlot : Object {
    int mSlot = 0;         // its number, from 1
    int mUnlockMedal = 0;  // how many medals open it
    bool mIsUnlock = false;
    bool mIsINTLC = false;                            // whether its player is in the national team
    Ref<HttpRequest::SSvPlayerDetail> mPlayerDetail;  // none when the slot is empty
};

// The slots for players of the other career, and who could fill them. It is made from the reply of either career: both hold the
// same, but some fields have other names or are missing.
class TeamPlayerSlotModel : public Model<TeamPlayerSlotModel> {
public:
    using Player = Ref<HttpRequest::SSvPlayerDetail>;

    template <class Reply>
    explicit TeamPlayerSlotModel(const Reply& list)
        : Kits(list.uniform),
          Guide(list.guide),
          PresetPlayerUIds(list.preset_player_uid_list),
          PlayerUidListInNational(list.player_uid_list_in_national) {
        if constexpr (requires { list.exp_up_rate; }) ExpUpRate = list.exp_up_rate;
        take(list);
    }

    template <class Reply>
    void SetResponse(const Reply& update) {
        take(update);
        NotifyObservers();
    }

    bool IsInSlot(const Player& player) const;
    Ref<HttpRequest::ZIzavHumanRsrc::SSvZMRentalCostFromKLD> CostOf(const Player& player) const;  // none when he can't be rented
    // Before a player leaves the main career's club: asks whether a preset may lose him, and whether his gear may come off.
    // Calls `agreed` if the user says yes.
    Routine WarnOfLosing(Player player, Callback<> agreed);

    Array<Ref<PlayerSlot>> SlotList;
    Array<Player> PlayerList;
    Array<Ref<HttpRequest::ZIzavHumanRsrc::SSvZMRentalCostFromKLD>> CostList;
    Array<int64_t> UnRentalUIds;  // players who can't be rented now
    int ExpUpRate = 0;            // by how many percent the borrowed players learn more from a league match
    UniformSettingGroup Kits;
    Ref<HttpRequest::SSvGameGuide> Guide;
    Array<int64_t> PresetPlayerUIds;         // players who stand in a preset
    Array<int64_t> PlayerUidListInNational;  // players of the national team

private:
    template <class Reply>
    void take(const Reply& reply) {
        SlotList = Array<Ref<PlayerSlot>>(0);
        for (auto& slot : reply.slot_list) addSlot(slot->slot, slot->is_unlock == 1, slot->unlock_medal, slot->player_detail);
        UnRentalUIds = reply.un_rental_u_ids;
        if constexpr (requires { reply.player_list_kld; }) {  // only the second career pays for the players
            PlayerList = reply.player_list_kld;
            CostList = reply.need_cost_list;
        } else {
            PlayerList = reply.player_list_zizav;
        }
    }
    void addSlot(int number, bool isOpen, int medals, const Player& player);
};

}  // namespace Palvo::Scenes::ZIzavHumanResource
