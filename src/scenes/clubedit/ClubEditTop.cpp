// The club's name, crest, hometown and kits. In the tutorials the club is founded here.
#include "scenes/clubedit/Editing.h"

#include "api/Club.h"
#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/Skit.h"
#include "api/Tutorial.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/Tutorial.h"
#include "model/ext/Clubs.h"
#include "model/open/Skit.h"
#include "model/open/Town.h"
#include "shell/StepFlow.h"
#include "ui/Buttons.h"
#include "widgets/Emblem.h"

#include <random>

namespace Palvo::Scenes::ClubEditTop {
namespace {

using namespace HttpRequest;
using namespace ClubEdit;
using namespace engine::kit;
namespace First = Palvo::Base::Tutorial::Manager;
namespace Second = Palvo::Base::Tutorial::ZIzav::Manager;

// So 32 plain letters fit, or 16 that count twice.
constexpr int kWidestName = 32;  // letters, of which all but the plainest count twice
constexpr int kJapan = 1;        // a country's id

// Types of the words from which a club's name is drawn.
constexpr int kFirstHalf = 1;
constexpr int kSecondHalf = 2;

// All in which the two tutorials differ.
struct TutorialFlow {
    // BeginFounding takes 0 for the first visit. The value must therefore be 0 at the start and
    // something else once advance() has been called.
    int (*step)();
    void (*advance)();  // tells the tutorial first that the opening story is over, and then that the club is founded
    Ref<SSvSkitInfo> (*skit)(int phase);
    void (*setSkits)(const First::Skits& skits);
    int openingPhase, closingPhase;  // the stories before and after the club is founded
};
constexpr TutorialFlow kTutorialFlow = {.step = First::CurrentStep,
    .advance = First::StepNext,
    .skit = First::GetSkit,
    .setSkits = First::SetSkits,
    .openingPhase = 9,
    .closingPhase = 10};
// Phases 2 and 4 play the part here that 9 and 10 play above. The routines below reach either set
// through flow() and needn't know which tutorial runs.
constexpr TutorialFlow kZIzavTutorialFlow = {.step = Second::CurrentSubState,
    .advance = Second::NextSubState,
    .skit = Second::GetSkit,
    .setSkits = Second::SetSkits,
    .openingPhase = 2,
    .closingPhase = 4};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mNameTitle, text("club_edit_name_edit_label"));
    ELEMENT(InputField, mInputField);
    ELEMENT(Button, mTeamNameEditBtn, text("club_edit_edit_button_label"));
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mEmblemTitle, text("club_edit_emblem_edit_label"));
    ELEMENT(Button, mEmblemEditBtn, text("club_edit_edit_button_label"));
    // Dress puts the title, flag, names and button of the hometown into this node, so one
    // SetActive hides them together.
    ELEMENT(Node, mHometown);
    ELEMENT(Label, mCountyRegionTitle, text("club_edit_region_label"));
    ELEMENT(Shared::Emblem, mNationalFlagPi);
    ELEMENT(Label, mCountyName, say(""));
    ELEMENT(Label, mRegionName, say(""));
    ELEMENT(LockableButton, mRegionEditBtn, text("club_edit_edit_button_label"));
    ELEMENT(KitStage, m3dModelViewport);
    ELEMENT(Label, mUniformTitle, text("club_edit_uniform_edit_label"));
    ELEMENT(Button, mUniformEditBtn, text("club_edit_edit_button_label"));
    // Holds the two buttons below, so outside the tutorials both vanish with it.
    ELEMENT(Node, mFoundingGo);
    ELEMENT(Button, mOmakaseBtn, text("club_edit_omakase_button_label"));  // leaves name, crest and kits to chance
    ELEMENT(Button, mPositiveBtn, text("club_edit_edit_button_decide_label"), filled);
    void Dress() override;
};

// Works in two ways, told apart by IsFounding. While the club is founded, FoundClub sends all of
// it from the model at the end; later a new name is sent by itself, and the model takes over the
// reply. The editors for crest and kits get the same model, so Show draws their changes when the
// user comes back.
class Scene : public Screen<Builder, View> {
    ClubEditModel& model() const { return *mBuilder->mModel; }
    static bool isSecondCareer() { return !GameMode::isMainCareer(); }

    void Load() override {
        // The model is already there when the user returns from an editor. Loading again would
        // replace it, and with it a name or kits that the server hasn't been told of yet.
        if (mBuilder->mModel) return;
        // The auto parameter lets one lambda take the reply of either request.
        auto take = [this](auto reply) { mBuilder->mModel = New<ClubEditModel>(reply); };
        if (IsFounding()) AddJob(ByMode<Tutorial::TutorialTeamEditMenuRequest>::Create(), take);
        else AddJob(ByMode<TeamEdit::TeamEditTopRequest>::Create(), take);
    }

    void Options(Palvo::Scene::ScreenSettings& settings) override {
        HideBarsWhileFounding(settings);
        settings.back = !IsFounding();
    }

    void Show() override {
        // Everything below reads model() without a test, so nothing may get past this line without
        // one.
        if (!mBuilder->mModel) return mView->SetActive(false);  // the server has sent no club
        ShowName();
        ShowHometown();
        ShowLook();

        mView->m3dModelViewport->mBtnReverse->SetActive(false);  // only the pages for kits let the doll turn round
        mView->mEmblemEditBtn->onClick = bind(this, [this] { With<ClubEditEmblem::Builder>(mBuilder->mModel)->ChangeScene(); });
        mView->mUniformEditBtn->onClick = bind(this, [this] { With<UniformEdit::Builder>(mBuilder->mModel)->ChangeScene(); });

        mView->mFoundingGo->SetActive(IsFounding());
        mView->mOmakaseBtn->onClick = bind(this, &Scene::Omakase);
        // Also started on a return from an editor. BeginFounding finds out by itself whether the
        // opening story is still due.
        if (IsFounding()) mView->StartRoutine(BeginFounding());
    }

    // Draws from the model alone, so Omakase can call it again after changing crest and kits. Only
    // the home kit is worn here; a change of the away kit can't be seen on this page.
    void ShowLook() {
        mView->mEmblemPi->SetInfo(model().Data->emblem_id);
        mView->m3dModelViewport->Wear(model().uniHomeSetting);
    }

    void ShowHometown() {
        auto& home = model().homeTown;  // the record of a country; the model's `region` is a part of it
        // Hidden in just one case: in the main career while the club is being founded.
        mView->mHometown->SetActive(isSecondCareer() || !IsFounding());
        // In the main career home may be null. The flag is then hidden, and the names keep the
        // empty text that they start with.
        mView->mNationalFlagPi->SetActive(isSecondCareer() || home);
        if (isSecondCareer()) {  // where all clubs are from Japan
            mView->mCountyName->SetText(T("club_edit_zizav_japan_short"));
            mView->mRegionName->SetText(T("club_edit_zizav_japan"));
            mView->mNationalFlagPi->SetFlag(kJapan);
        } else if (home) {
            mView->mCountyName->SetText(home->name);
            // Not tested separately: a model with a homeTown must have a region too.
            mView->mRegionName->SetText(model().region->name);
            mView->mNationalFlagPi->SetFlag(home->country);
        }

        mView->mRegionEditBtn->SetActive(!isSecondCareer() && !IsFounding());
        String lock = Context::GetLockMes(GameDef::MENU_LOCK_TYPE_HOMETOWN);
        // An empty text means that there is no lock. Otherwise the button gets the reason and
        // never reaches Open.
        if (!lock.empty()) return mView->mRegionEditBtn->Lock(lock);
        // The country is worked out now and held by the lambda, with 0 if there is no hometown.
        // That is why it can be unbound.
        mView->mRegionEditBtn->Open(unbound([country = home ? home->country : 0] {
            auto areas = New<RegionSelect::Builder>();
            areas->mCountry = country;
            areas->ChangeSceneNoReturn();  // the choice leads to a new page like this one
        }));
    }

    // ---- The name

    void ShowName() {
        InputField& input = *mView->mInputField;
        input.opener = mView->mTeamNameEditBtn.get();
        input.widthLimit = kWidestName;
        input.SetText(model().Data->name);
        input.SetColors({.disabled = kWhite});  // the name is easy to read also while it can't be changed
        input.SetInteractable(false);
        input.onEndEdit = bind(this, &Scene::OnEndEdit);
        mView->mTeamNameEditBtn->onClick = bind(this, [this] {
            // The field is switched on first, because SetText above left it closed to input, and
            // focus alone wouldn't let the user type.
            SetEditing(true);
            mView->mInputField->Focus();
        });
    }

    // Field and button are opposites: one of them is usable at a time, so a second press can't
    // start an edit that is already running.
    void SetEditing(bool isEditing) {
        mView->mInputField->SetInteractable(isEditing);
        mView->mTeamNameEditBtn->SetInteractable(!isEditing);
    }

    // While the club is founded, the model takes the name at once, and the server gets the whole club at the end. Later the model
    // has only a name that the server has confirmed.
    Routine OnEndEdit(String name) {
        // The edit is over however it ended, so the field is closed before any question is asked.
        SetEditing(false);
        if (IsFounding()) model().SetTeamName(name);
        // While the club is founded, the model has just taken the name, so the two are equal and
        // nothing is sent. Later the same test stops an edit that has changed nothing, such as
        // "Rovers" typed over "Rovers".
        if (name == model().Data->name || isLeaving) co_return;  // whoever leaves the screen ends the edit, but isn't asked

        if (co_await Confirm(T("club_edit_confirm_label"))) {
            // The model takes the name from the reply, and the lines after this read it from
            // there, not from what was typed.
            model().SetResponse(co_await Job(ByMode<TeamEdit::TeamEditNameSetRequest>::Create(name)));
            // Context holds a record of the club apart from the model, and it may be missing.
            if (auto& club = Context::GetClubInfo()) club->club_name = model().Data->name;
            Dialog::ArgumentType4(T("club_edit_complete_name_edit_label"))->AddScene();
        }
        // Reached after a refusal too, where it replaces the typed text with the name that the
        // club still has.
        mView->mInputField->SetText(model().Data->name);
    }

    // ---- A club at random

    template <class T>
    T Draw(const Array<T>& all) {
        // The distribution includes both ends, so five entries give an index from 0 to 4. An empty
        // list would make the upper end -1, which isn't allowed, so it is caught first and gives
        // T(): a null or a 0 for which the callers test.
        return all.empty() ? T() : all[std::uniform_int_distribution<int>(0, all.size() - 1)(mDice)];
    }

    // Without a word of this type the half is empty, and the other half alone makes the name.
    String DrawHalfOfName(int half) {
        auto row = Draw(GetClubEditNameList().where([half](auto& row) { return row->preset_type == half; }));
        return row ? row->name : String("");
    }

    // Turns the flat fields of a preset into the form in which the model keeps a kit. Each id
    // comes before its colours, and since the ids are plain ints, the compiler wouldn't notice if
    // two were swapped.
    static ClubEditModel::Kit KitOf(
        int shirt, Array<int> shirtColors, int pants, Array<int> pantsColors, int sox, Array<int> soxColors) {
        auto kit = New<SSvTeamEditUniform>();
        kit->shirt_id = shirt;
        kit->shirt_color_list = shirtColors;
        kit->pants_id = pants;
        kit->pants_color_list = pantsColors;
        kit->sox_id = sox;
        kit->sox_color_list = soxColors;
        return kit;
    }

    // Draws each part separately and leaves a part alone if its list yields nothing. Only the
    // model changes, and nothing is sent from here, so the user can press again until the club
    // pleases; FoundClub sends the result.
    Routine Omakase() {
        if (!co_await Confirm(T("club_edit_confirm_omakase"))) co_return;

        String name = DrawHalfOfName(kFirstHalf) + DrawHalfOfName(kSecondHalf);
        // Empty only if neither half was found. The club then keeps its name.
        if (!name.empty()) model().SetTeamName(name);

        // Draw gives 0 for an empty list, so 0 counts as no crest and the present one stays.
        if (int emblem = Draw(model().Data->unlock_emblem_id_list)) model().SetEmblemId(emblem);

        // A single preset supplies both kits, so home and away belong together and aren't drawn
        // apart.
        if (auto p = Draw(BaseData::Category4().ClubEditUniPreset)) {
            model().SetUniformHome(KitOf(p->h_shirt_id, {p->h_shirt_color_1, p->h_shirt_color_2, p->h_shirt_color_3},
                p->h_pants_id, {p->h_pants_color_1, p->h_pants_color_2, p->h_pants_color_3}, p->h_sox_id,
                {p->h_sox_color_1, p->h_sox_color_2, p->h_sox_color_3}));
            model().SetUniformAway(KitOf(p->a_shirt_id, {p->a_shirt_color_1, p->a_shirt_color_2, p->a_shirt_color_3},
                p->a_pants_id, {p->a_pants_color_1, p->a_pants_color_2, p->a_pants_color_3}, p->a_sox_id,
                {p->a_sox_color_1, p->a_sox_color_2, p->a_sox_color_3}));
        }

        // Read back from the model, so the field is right also if no name was drawn.
        mView->mInputField->SetText(model().Data->name);
        ShowLook();
    }

    // ---- The tutorials

    static const TutorialFlow& flow() { return isSecondCareer() ? kZIzavTutorialFlow : kTutorialFlow; }

    // Returns only when the story has ended, so the caller can simply put the next step after it.
    // If there is no skit for the phase it returns at once, and the tutorial goes on without a
    // story.
    Routine PlayDrama(int phase) {
        auto story = New<Overlay_::Argument>();
        story->skit = flow().skit(phase);
        if (!story->skit) co_return;
        // Set before the story is added, so that its end can't be missed. It moves mSteps on,
        // which is what the co_await below waits for.
        story->doneCb = bind(this, [this] { mSteps.StepNext(); });
        story->AddScene();
        co_await mSteps.Next();  // when the story has ended
    }

    Routine BeginFounding() {
        // advance() at the end of the first visit moves the step away from 0, so the story isn't
        // played again on a return.
        bool isFirstVisit = flow().step() == 0;  // the editors lead back here
        if (isFirstVisit) {
            constexpr float kLongestLook = .7f;  // seconds
            // Lets the user see the page before the story covers it. A tap ends the wait early.
            co_await StepFlow::WaitTap(kLongestLook);
            co_await PlayDrama(flow().openingPhase);
            flow().advance();
        }
        // Bound last, so the club can't be founded while the opening story is still to come. On a
        // return this happens without a wait.
        mView->mPositiveBtn->onClick = bind(this, &Scene::FoundClub);
    }

    // Spreads the two kits over single fields. The place in a colour list decides the number, so
    // index 0 goes to _1 and index 2 to _3, the order in which KitOf got them from a preset. Both
    // kits are dereferenced, so the model must have them by now.
    auto FoundingRequest() const {
        auto& club = *model().Data;
        auto& home = *club.uni_home;
        auto& away = *club.uni_away;
        return ByMode<Tutorial::TutorialTeamEditFixRequest>::Create({
            .team_name = club.name,
            .emblem_id = club.emblem_id,
            .h_shirt_uni_id = home.shirt_id,
            .h_shirt_color_1 = home.shirt_color_list.get(0),
            .h_shirt_color_2 = home.shirt_color_list.get(1),
            .h_shirt_color_3 = home.shirt_color_list.get(2),
            .h_pants_uni_id = home.pants_id,
            .h_pants_color_1 = home.pants_color_list.get(0),
            .h_pants_color_2 = home.pants_color_list.get(1),
            .h_pants_color_3 = home.pants_color_list.get(2),
            .h_sox_uni_id = home.sox_id,
            .h_sox_color_1 = home.sox_color_list.get(0),
            .h_sox_color_2 = home.sox_color_list.get(1),
            .h_sox_color_3 = home.sox_color_list.get(2),
            .a_shirt_uni_id = away.shirt_id,
            .a_shirt_color_1 = away.shirt_color_list.get(0),
            .a_shirt_color_2 = away.shirt_color_list.get(1),
            .a_shirt_color_3 = away.shirt_color_list.get(2),
            .a_pants_uni_id = away.pants_id,
            .a_pants_color_1 = away.pants_color_list.get(0),
            .a_pants_color_2 = away.pants_color_list.get(1),
            .a_pants_color_3 = away.pants_color_list.get(2),
            .a_sox_uni_id = away.sox_id,
            .a_sox_color_1 = away.sox_color_list.get(0),
            .a_sox_color_2 = away.sox_color_list.get(1),
            .a_sox_color_3 = away.sox_color_list.get(2),
        });
    }

    Routine FoundClub() {
        if (!co_await Confirm(T("club_edit_confirm_label"))) co_return;
        auto reply = co_await Job(FoundingRequest(), {.stays = true});
        // Stays off from here on, so a press during the closing story can't send the club a second
        // time.
        mView->mPositiveBtn->SetInteractable(false);
        model().SetResponse(reply);
        // Must precede PlayDrama, which looks the closing story up by its phase. If the reply
        // brings no skits, those set earlier stay in force.
        if (!reply->tutorial_skit_list.empty()) flow().setSkits(reply->tutorial_skit_list);
        co_await PlayDrama(flow().closingPhase);
        // Waits for the end of the story, as in BeginFounding. Called earlier, it would move the
        // tutorial on while the story still plays.
        flow().advance();
    }

    // One is enough for both stories: they can't overlap, since the founding button is bound only
    // after the first has ended.
    StepFlow::Steps mSteps;
    // Seeded once for each scene and then used for all draws, so that each press of the random
    // button goes on in the same sequence.
    std::minstd_rand mDice{std::random_device()()};
};

// ---- Looks

// Adds a line with the title of what stands above it, and the button that changes that.
void titled(Node& column, engine::Element<Label>& title, engine::Element<Button>& edit) {
    Node& line = row(plate(box(column)), {.x = 16, .y = 12});
    put(line, title, edit);
    say(title, 24, kSoft, kLeft);
    // The title takes the spare width of the line, which leaves the button, fixed at 130, at the
    // end.
    room(*title.node(), {.width = 1, .height = kControl, .growX = 1});
    sized(edit, 130, kControl);
    room(line, {.width = 1, .growX = 1, .growY = 0});
}

void View::Dress() {
    veil(node());
    Node& all = page(node());

    Node& name = column(plate(box(all)), {.x = 16, .y = 16});
    put(name, mNameTitle);
    Node& input = row(box(name));
    put(input, mInputField, mTeamNameEditBtn);
    say(mNameTitle, 24, kSoft, kLeft);
    room(*mInputField.node(), {.width = 1, .height = kControl, .growX = 1});
    sized(mTeamNameEditBtn, 150, kControl);

    Node& middle = row(box(all), {}, kGap);
    room(middle, {.width = 1, .height = 560, .growX = 1, .growY = 1});
    Node& left = column(box(middle), {}, kGap);
    // With growX at 0 this column keeps its 300, and the kit beside it, with growX at 1, takes the
    // rest.
    room(left, {.width = 300, .height = 560, .growX = 0, .growY = 1});

    Node& stage = column(box(left), {.x = 16, .y = 16}, 0, kCenter);
    put(stage, mEmblemPi);
    PaintSky(stage);
    room(stage, {.width = 300, .height = 240, .growX = 0, .growY = 1});
    crest(mEmblemPi, 220);
    // 268 is the 300 of the stage less its padding of 16 on either side.
    room(*mEmblemPi.node(), {.width = 268, .height = 220, .growY = 1});
    titled(left, mEmblemTitle, mEmblemEditBtn);

    put(left, mHometown);
    column(plate(*mHometown.node()), {.x = 16, .y = 16});
    put(*mHometown.node(), mCountyRegionTitle, mNationalFlagPi, mCountyName, mRegionName, mRegionEditBtn);
    say(mCountyRegionTitle, 24, kSoft);
    crest(mNationalFlagPi, 72);
    say(mCountyName, 30);
    say(mRegionName, 24, kSoft);

    Node& kit = column(box(middle), {}, kGap);
    put(kit, m3dModelViewport);
    titled(kit, mUniformTitle, mUniformEditBtn);
    room(kit, {.width = 1, .height = 560, .growX = 1, .growY = 1});

    put(all, mFoundingGo);
    Node& founding = row(box(*mFoundingGo.node()));
    put(founding, mOmakaseBtn, mPositiveBtn);
    founding.Fill();
    room(*mFoundingGo.node(), {.width = 1, .height = kControl, .growX = 1, .growY = 0});
    // The spare width is split 2 to 3 between the buttons: of 500, this one gets 200 and
    // mPositiveBtn 300.
    room(*mOmakaseBtn.node(), {.width = 1, .height = kControl, .growX = 2});
    room(*mPositiveBtn.node(), {.width = 1, .height = kControl, .growX = 3});
}

SCREEN("Prefabs/Home/culb_edit_top")

}  // namespace
}  // namespace Palvo::Scenes::ClubEditTop
