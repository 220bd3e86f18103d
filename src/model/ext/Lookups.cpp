/*
 * Gives the lookups by record and the text lookups their bodies, by expanding the lists of
 * Lookups.h once more. The records' headers are needed here because the bodies read the ids.
 */
#include "model/ext/Lookups.h"

#include "api/Club.h"
#include "api/Deck.h"
#include "api/Event.h"
#include "api/Gacha.h"
#include "api/Grow.h"
#include "api/HumanRsrc.h"
#include "api/MasterClub.h"
#include "api/MasterCoach.h"
#include "api/MasterItem.h"
#include "api/MasterTeam.h"
#include "api/MasterTown.h"
#include "api/Match.h"
#include "api/Old.h"
#include "api/Player.h"
#include "api/Staff.h"
#include "api/TeamInfo.h"
#include "api/Town.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// `id` is pasted after `record->`, so an entry may name a field or a call such as ability_id(). A
// null record gives null before that is read.
#define ROW(name, Record, id, table)                                     \
    decltype(BaseData::table().get(0)) name(const Ref<Record>& record) { \
        return record ? BaseData::table().get(record->id) : nullptr;     \
    }
PALVO_ROWS_OF(ROW)

#define TEXT(name, table, text)               \
    String name(int id) {                     \
        auto row = BaseData::table().get(id); \
        return row ? row->text : "";          \
    }
PALVO_ROW_TEXTS(TEXT)

Ref<Common::SSvHeadcoachBase> ExtGetBase(const Ref<SSvGachaHeadcoachDetailInfo>& info) {
    return info ? GetHeadCoachBase(info->headcoach) : nullptr;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
