// Samples: what each screen of the line-up needs to be opened on its own.
#include "model/open/Organization.h"
#include "api/Deck.h"
#include "model/ext/Assistant.h"
#include "model/squad/OrganizationModel.h"
#include "scenes/organization/LineUp.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

// Feeds the line-up screens from the team model and the squad that all samples can use. The
// dialogs and lists take the whole model, while the evaluation gets its values one by one from the
// active deck. The bench window and the team detail need a line-up, which is built here around a
// builder of its own.
SAMPLE(Organization::Top::PresetSettingDialog::Builder) { builder.mModel = team(); }
SAMPLE(Organization::Top::DeckCopyDialog::Builder) { builder.mModel = team(); }
SAMPLE(Organization::AutoAssignDialog::Builder) { builder.allPlayerDetails = squad(); }

SAMPLE(Organization::Evaluation::Builder) {
    // Held in a variable so that graph, grade, comment and players all describe the same deck.
    auto deck = team()->ActiveDeck();
    builder.mEvalGraph = team_evaluation(deck);
    builder.mGradeScore = deck->team_grade_score;
    builder.mEvalComment = Organization::Evaluation::CommentOn(deck);
    builder.mFormaitonComboID = deck->formation_combo_id;
    builder.mPlayersList = deck->player_detail_list;
    builder.mClubBuff = deck->club_buff;
}

SAMPLE(OrganizationPlayerList::Builder) { builder.mModel = team(); }

SAMPLE(OrganizationReplacePlayerList::Builder) {
    builder.mModel = team();
    constexpr int kStarter = 9;  // any of the eleven
    // Read from the model already in the builder, so the player is one of its cards. Index 9 is
    // the tenth card; 0 to 10 would do.
    builder.mPlayerDetail = builder.mModel->ShownCards()[kStarter];
    builder.mMode = OrganizationReplacePlayerList::DisplayMode::All_MemberChange_defaultReserve;
}

static Ref<OrganizationTop::LineUp> lineUp() { return New<OrganizationTop::LineUp>(New<OrganizationTop::Builder>(), team()); }

SAMPLE(OrganizationTop::BenchWindow::Builder) { builder.mLineUp = lineUp(); }
// The builder receives only the contents, not the line-up they come from.
SAMPLE(OrganizationTop::TeamDetail::Builder) { builder.mContents = lineUp()->contents(); }

}  // namespace Palvo::Samples
