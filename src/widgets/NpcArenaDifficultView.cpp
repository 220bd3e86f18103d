/*
 * Turns the grade of an arena into a translated word on a coloured plate, both taken from the same
 * row of one table.
 */
#include "widgets/NpcArenaDifficultView.h"

#include "engine/ui.h"
#include "engine/ui/Palette.h"

namespace Palvo::Scenes::NpcArena {

void NpcArenaDifficultView::Show(int arenaGrade) {
    // By the grade of the arena, from 1.
    constexpr std::pair<const char*, Color> kGrades[] = {
        {"npc_arena_stage_difficulty_easy", Color::hex(0x30A4E6)},
        {"npc_arena_stage_difficulty_normal", Color::hex(0x008E32)},
        {"npc_arena_stage_difficulty_hard", Color::hex(0xF08615)},
        {"npc_arena_stage_difficulty_very_hard", Color::hex(0xDF2626)},
    };
    // Grades 1 to 4 pass. With 0 or 5 the tag keeps its former text and colours.
    if (arenaGrade < 1 || arenaGrade > int(std::size(kGrades)))
        return logError(Format::text("想定していない難易度arena_grade:{0}", arenaGrade));
    SetText(T(kGrades[arenaGrade - 1].first));
    SetColor(palette::kWhite);
    SetPlate(kGrades[arenaGrade - 1].second);
}

}  // namespace Palvo::Scenes::NpcArena
