// Designs and colours for the shirt, shorts and socks of one kit.
#include "scenes/clubedit/Editing.h"

#include "api/ColorDef.h"
#include "api/MasterClub.h"
#include "model/BaseData.h"
#include "model/ext/Clubs.h"
#include "ui/AbName.h"
#include "widgets/RadioBtn.h"

#include <array>

namespace Palvo::Scenes::UniformParts {
namespace {

using namespace ClubEdit;
using HttpRequest::SSvTeamEditUniform;
using HttpRequest::UniformPartLists;

// Edits one kit as twelve numbers: a design and three colours each for shirt, shorts and socks.
// Show() copies the kit into a UniformWorkSpace, and two rows of tabs choose which number the grid
// stands for. Fill() marks the current value, and a click writes a new one into the workspace and
// dresses the doll again. Decide() sends the changed parts, or puts the whole kit into the model
// while the club is being founded. These enums index kParts, the workspace and the tabs alike, so
// their orders must agree.
enum PriOption { Shirt, Pants, Socks, PartCount };
// The colours must follow one another, because option - Color1 is the index into a kit's colour
// list: Color3 gives 2.
enum SubOption { Design, Color1, Color2, Color3, OptionCount };

constexpr int kFirstColor = 1;  // 0 is no colour, and nobody can choose it

// One row for each PriOption, in their order.
constexpr struct {
    // Pointers to members let one loop serve all three parts: kit.*kParts[Pants].id is
    // kit.pants_id.
    int SSvTeamEditUniform::*id;
    Array<int> SSvTeamEditUniform::*colors;
    HttpRequest::UniformParts UniformPartLists::*rows;
    String (*picture)(int id);
} kParts[] = {
    // the design and the colours in a kit, all designs, the picture of one
    {&SSvTeamEditUniform::shirt_id, &SSvTeamEditUniform::shirt_color_list, &UniformPartLists::shirts, AbName::ClubEdit::Shirts},
    {&SSvTeamEditUniform::pants_id, &SSvTeamEditUniform::pants_color_list, &UniformPartLists::pants, AbName::ClubEdit::Pants},
    {&SSvTeamEditUniform::sox_id, &SSvTeamEditUniform::sox_color_list, &UniformPartLists::socks, AbName::ClubEdit::Sox},
};

// The kit while it is edited, and as it was.
class UniformWorkSpace {
public:
    using Set = std::array<int, OptionCount>;  // a design's id and three indices of the palette

    UniformWorkSpace() = default;
    UniformWorkSpace(const SSvTeamEditUniform& kit, const UniformPartLists& designs) {
        for (int part = 0; part < PartCount; ++part) {
            // If there are no designs for a part, its id stays at the 0 that mSets starts with.
            auto& rows = designs.*kParts[part].rows;
            // A design that isn't there any more gives way to the first one.
            if (!rows.empty()) at(part, Design) = HttpRequest::ExtFindById(rows, kit.*kParts[part].id)->uniform_id;
            for (int option = Color1; option <= Color3; ++option) {
                int color = (kit.*kParts[part].colors).get(option - Color1);
                // An index outside the palette becomes kFirstColor, so -1 turns into 1. A stored 0
                // is kept, although the grid doesn't offer it.
                at(part, option) = color >= 0 && color < ColorDef::UniformCount ? color : kFirstColor;
            }
        }
        // Copied after the replacements above, so these don't count as a change by the user.
        mOld = mSets;
    }

    int& at(int part, int option) { return mSets[size_t(part)][size_t(option)]; }
    // Compares values, not clicks: choosing another colour and then the old one again leaves the
    // kit unchanged.
    bool IsChanged() const { return mSets != mOld; }
    // What a request says of this part.
    Set GetReqData(PriOption part) const {
        constexpr Set kUnchanged = {};  // four zeros tell the server so
        // A part goes as a whole. If only the second colour of {5, 1, 2, 3} becomes 4, the result
        // is {5, 1, 4, 3}, not just the 4.
        return mSets[part] == mOld[part] ? kUnchanged : mSets[part];
    }

    // Makes a new object on each call, so a kit that was handed out doesn't follow later changes
    // in the workspace.
    ClubEditModel::Kit GetSSvTeamEditUniform() const {
        auto kit = New<SSvTeamEditUniform>();
        for (size_t part = 0; part < PartCount; ++part) {
            (*kit).*kParts[part].id = mSets[part][Design];
            (*kit).*kParts[part].colors = {mSets[part][Color1], mSets[part][Color2], mSets[part][Color3]};
        }
        return kit;
    }

private:
    // The first index is a PriOption, the second a SubOption.
    std::array<Set, PartCount> mSets{}, mOld{};
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(KitStage, mViewPort, tall(400));
    ELEMENT(Shared::RadioBtn, mRadioBtns);
    ELEMENT(Shared::RadioBtn, mSubOptions);
    ELEMENT(List<Choice>, mScrollRect, columns(4), text("uniform_edit_no_item"), icon("cube"));
    ELEMENT(Button, mBtnDecide, text("common_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    ClubEditModel& model() const { return *mBuilder->mModel; }
    bool isHome() const { return mBuilder->mHomeAway == HomeAway::Home; }

    void Options(Palvo::Scene::ScreenSettings& settings) override { HideBarsWhileFounding(settings); }

    void Show() override {
        // The designs must be there before the workspace is made, since its constructor looks up
        // the kit's ids in them.
        mDesigns = HttpRequest::ExtSplit(BaseData::Category4().ClubEditUniform);
        mWorkSpace = UniformWorkSpace(*(isHome() ? model().Data->uni_home : model().Data->uni_away), mDesigns);
        // Has to run before the grid is filled, because Fill() reads mNGColors.
        FindClashingColors();

        mView->mRadioBtns->SetBtns(
            {T("uniform_edit_pri_op_shirts"), T("uniform_edit_pri_op_pants"), T("uniform_edit_pri_op_socks")},
            bind(this, &Scene::OnPriOptionClick));
        Array<String> options = {T("uniform_edit_sub_op_design")};
        for (int number = Color1; number <= Color3; ++number) options.add(T("uniform_edit_sub_op_color", number));
        // Design comes first and the colours follow, so the index of a tab can go to UpdateList()
        // as a SubOption.
        mView->mSubOptions->SetBtns(options, bind(this, &Scene::UpdateList));
        mView->mBtnDecide->onClick = bind(this, &Scene::Decide);

        UpdateChara();
        UpdateList(Design);
    }

    // Finds the colours that are too close to the first colour of the other kit's shirt.
    void FindClashingColors() {
        int otherShirtColor = (isHome() ? model().uniAwaySetting : model().uniHomeSetting)->Sht.Colors[0];
        // The other shirt's colour itself is barred too, even if the table has no row for it.
        mNGColors = {otherShirtColor};
        if (auto row = BaseData::TeamColorNGMatching().get(otherShirtColor))
            for (int color : row->ng_color_list) mNGColors.add(color);
    }

    void UpdateChara() {
        constexpr int kNoSet = 0;  // the user puts the kit together from parts
        // Quick clicks while the doll is loading do no harm: KitStage keeps the latest kit and
        // puts that one on.
        mView->mViewPort->Wear(New<UniformSetting>(isHome(), kNoSet, mWorkSpace.GetSSvTeamEditUniform()));
    }

    void OnPriOptionClick(int part) {
        int before = std::exchange(mPriOption, part);
        // A click on the current part keeps the chosen sub-option and the grid as they are.
        if (part == before) return;

        mView->mSubOptions->SetCurrentTab(Design);  // only marks the tab
        // Marking the tab doesn't fill the grid, so this must follow. It also sets mSubOption back
        // to Design.
        UpdateList(Design);
    }

    void UpdateList(int option) {
        // Stored before the list is shown, because Fill() uses it to tell what the values mean.
        mSubOption = option;
        Array<int> values(0);
        if (option == Design) values = (mDesigns.*kParts[mPriOption].rows).map([](auto& row) { return row->uniform_id; });
        else
            for (int color = kFirstColor; color < ColorDef::UniformCount; ++color) values.add(color);
        // The values are design ids or palette indices, the latter from 1 to UniformCount - 1. The
        // workspace holds them in the same form, so Fill() can compare them directly.
        mView->mScrollRect.Show(values, bind(this, &Scene::Fill));
    }

    void Fill(Choice& cell, int& value) {
        bool isChosen = mWorkSpace.at(mPriOption, mSubOption) == value;
        Callback<> choose = bind(this, [this, value] {
            mWorkSpace.at(mPriOption, mSubOption) = value;
            // Fills the cells again, so that the mark leaves the old choice and moves to the new
            // one.
            mView->mScrollRect->Refresh();
            UpdateChara();
        });

        if (mSubOption == Design) {
            // Designs that aren't unlocked are shown too, but can't be clicked. One list of ids
            // serves all three parts.
            bool isLocked = !model().Data->unlock_uniform_id_list.contains(value);
            cell.mIcon->UpdateContents(kParts[mPriOption].picture(value));
            return cell.Set(isChosen, choose, isLocked);
        }

        // Only the shirt's first colour is held against the other kit; its other colours, the
        // shorts and the socks are free.
        bool isMainColor = mPriOption == Shirt && mSubOption == Color1;
        bool isClashing = isMainColor && mNGColors.contains(value);
        cell.mIcon->UpdateContents(ColorDef::GetUniformColor(value));
        // The text speaks of the other kit: the away one while the home kit is edited, and the
        // reverse.
        const char* reason = isHome() ? "uniform_edit_ng_color_away" : "uniform_edit_ng_color_home";
        cell.Set(isChosen, choose, isClashing, isClashing ? T(reason) : String(""));
    }

    // The side is sent every time, the parts only as far as they changed. With new socks alone,
    // the shirt and pants fields are all 0.
    auto GetRequest() const {
        constexpr int kHomeKit = 1, kAwayKit = 2;
        auto shirt = mWorkSpace.GetReqData(Shirt);
        auto pants = mWorkSpace.GetReqData(Pants);
        auto socks = mWorkSpace.GetReqData(Socks);
        return ByMode<HttpRequest::TeamEdit::TeamEditUniformSetRequest>::Create({
            .team_uni_type = isHome() ? kHomeKit : kAwayKit,
            .shirt_uni_id = shirt[Design],
            .shirt_color_1 = shirt[Color1],
            .shirt_color_2 = shirt[Color2],
            .shirt_color_3 = shirt[Color3],
            .pants_uni_id = pants[Design],
            .pants_color_1 = pants[Color1],
            .pants_color_2 = pants[Color2],
            .pants_color_3 = pants[Color3],
            .sox_uni_id = socks[Design],
            .sox_color_1 = socks[Color1],
            .sox_color_2 = socks[Color2],
            .sox_color_3 = socks[Color3],
        });
    }

    Routine Decide() {
        if (!co_await Confirm(Dialog::ArgumentType3(T("uniform_edit_update_comfirm"), Dialog::Closed()))) co_return;
        // While founding, nothing is sent from here. The model gets the complete kit rather than
        // GetReqData(), whose zeros only mean "unchanged" in a request.
        if (!IsFounding()) {
            model().SetResponse(co_await Job(GetRequest(), {.stays = true}));
            Header::instance().UpdateClubInfo();
        } else if (isHome()) model().SetUniformHome(mWorkSpace.GetSSvTeamEditUniform());
        else model().SetUniformAway(mWorkSpace.GetSSvTeamEditUniform());
        Screen::OnBack2PreviousScene();  // our own would ask whether to give up the changes
    }

    void OnBack2PreviousScene() override {
        if (!mWorkSpace.IsChanged()) return Screen::OnBack2PreviousScene();
        Dialog::ArgumentType3(T("uniform_edit_close_comfirm"), bind(this, [this](Dialog::Index answer) {
            if (answer == Dialog::Index::Ok) Screen::OnBack2PreviousScene();
        }))->AddScene();
    }

    UniformPartLists mDesigns;
    UniformWorkSpace mWorkSpace;
    Array<int> mNGColors;  // those that FindClashingColors() has found
    int mPriOption = Shirt;
    int mSubOption = Design;
};

SCREEN("Prefabs/Home/culb_edit_uniformparts")

}  // namespace
}  // namespace Palvo::Scenes::UniformParts
