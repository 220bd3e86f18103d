/*
 * Keeps the menu, the chosen item and the player being created for a group of screens. The
 * constructor spreads the menu's data to the shared Context, UpdateModel refreshes the item
 * counts, and SetResponse takes in a new player and replaces parts that BaseData doesn't have. The
 * static lists of parts and countries come from BaseData and need no model.
 */
#include "model/features/RorizIrodiModel.h"

#include "api/Club.h"
#include "api/GameDef.h"
#include "api/Kit.h"
#include "api/MasterClub.h"
#include "api/MasterMisc.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "model/ApplyReply.h"
#include "model/BaseData.h"
#include "model/Context.h"

namespace Palvo {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

constexpr int kIgnoredCountry = 136;  // has an area, but nobody can choose it

// Whoever comes from the title screen hasn't loaded his club yet. The menu has what these screens need of it.
static void takeClub(const RorizIrodiModel::Menu& menu) {
    // A club that is already loaded is changed in place, so its other fields stay as they are.
    auto club = Context::GetClubInfo() ? Context::GetClubInfo() : New<SSvClubInfo>();
    club->emblem_id = menu.emblem_id;
    club->bg_type_clubhouse = menu.bg_type_clubhouse;
    if (menu.uniform) {
        club->team_color1_id = menu.uniform->shirt_color_1;
        club->team_color2_id = menu.uniform->shirt_color_2;
    }
    Context::SetClubInfo(club);
}

RorizIrodiModel::RorizIrodiModel(const Ref<Menu>& menu, bool isBootTitle)
    : Data(menu), IsBootTitle(isBootTitle), GuideSummary(menu->guide) {
    // This has to come before the kit group is built from the same uniform. It changes the menu
    // itself, which Data shares.
    if (menu->uniform) menu->uniform->sponser_id = 0;  // these screens show the club's kit without its sponsor
    mUniformSettingGroup = UniformSettingGroup(menu->uniform);
    ApplyReply(*menu);
    Context::SetLockList(menu->menu_lock_list);
    if (isBootTitle) takeClub(*menu);
}

void RorizIrodiModel::UpdateModel(const Menu& menu) {
    Data->item_list = menu.item_list;
    // Both id and type must match, as items of different types may share an id. A chosen item that
    // the new list lacks keeps its old count.
    for (auto& item : menu.item_list)
        if (SelectItem && item->id == SelectItem->id && item->type == SelectItem->type) SelectItem->num = item->num;
}

void RorizIrodiModel::SetResponse(const Rorizirodi::RorizirodiPlayerCreateBeginResponse& reply, int headSkinType) {
    Player = reply.rorizirodi_player;
    ReviewComment = reply.comment;
    Player->pd_id = GameDef::POS_DETAIL_CB;  // until his reveal, even a goalkeeper wears a field player's kit
    // The body must be settled before HairList is asked, since it decides which hair can be used.
    if (Player->body_id < 1) Player->body_id = kMaleBody;
    auto& parts = BaseData::RorizirodiEditPartsItem();

    // What this client doesn't know is replaced.
    auto hair = HairList(Player->body_id);
    // An unknown hair gives way to the first one for this body. If there is none for it, the id
    // stays.
    if (!parts.get(Player->hair_id) && !hair.empty()) Player->hair_id = hair[0]->parts_id;
    if (!parts.get(Player->acce_id)) Player->acce_id = 0;

    // The colour follows the caller's skin type, whatever the reply says.
    Player->skin_color = HeadSkinTypeToSkinColor(headSkinType);
}

void RorizIrodiModel::Dispose() {
    Head = nullptr;
    IconTex = nullptr;
    GachaTex = nullptr;
}

Array<RorizIrodiModel::Prize> RorizIrodiModel::CheckItems() const {
    return Data->item_list.where([](auto& item) { return item->num > 0; });
}

static RorizIrodiModel::Parts partsOf(int type) {
    auto group = BaseData::RorizirodiEditParts().get(type);
    // An unknown type gives an empty list, so that callers such as SetResponse can test it with
    // empty().
    return group ? group->list : RorizIrodiModel::Parts(0);
}

RorizIrodiModel::Parts RorizIrodiModel::HairList(int bodyId) {
    // Any body other than kFemaleBody gets the male hair.
    return partsOf(
        bodyId == kFemaleBody ? GameDef::RORIZIRODI_EDIT_PARTS_TYPE_HAIR_F : GameDef::RORIZIRODI_EDIT_PARTS_TYPE_HAIR_M);
}

RorizIrodiModel::Parts RorizIrodiModel::AcceList() { return partsOf(GameDef::RORIZIRODI_EDIT_PARTS_TYPE_ACCESSORY); }

// Follows the order of the areas and skips those without a row. Two areas with the countries 10,
// 136 and 20 give 10, 20. A country that is in two of the areas comes twice.
Array<int> RorizIrodiModel::GetCountryList(const Array<int>& areas) {
    Array<int> countries(0);
    for (int area : areas)
        if (auto row = BaseData::CountryArea().get(area)) countries.addAll(row->country_list);
    return countries.where([](int country) { return country != kIgnoredCountry; });
}

}  // namespace Palvo
