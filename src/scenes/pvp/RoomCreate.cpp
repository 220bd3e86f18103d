// The form for a new private room.
#include "api/ResCode.h"
#include "api/Tournament.h"
#include "engine/ui/Kit.h"
#include "framework/NativePlugin.h"
#include "framework/scene/Manager.h"
#include "model/Context2.h"
#include "model/open/Dialog.h"
#include "model/squad/DeckSelectionData.h"
#include "scenes/pvp/Modes.h"
#include "scenes/pvp/RoomCell.h"
#include "shell/Context.h"
#include "shell/Share.h"
#include "shell/scene/Screen.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::RoomMatch::Create {
namespace {

using namespace HttpRequest::Tournament;
using Settings = SSvPrivateTournamentPresetInfo;

// The order counts: sizes must rise for GetBattlePlayers(), the first is the one for a new form,
// and the position of each is also the number of its button in the dialog for the type.
constexpr int kBattlePlayers[] = {2, 4, 8, 16};

// The most that can be typed.
constexpr int kWidestName = 32;  // in plain letters; all others count twice
constexpr int kKeyLength = 16;
// Seven digits give at most 9999999, which fits an int.
constexpr int kScoreDigits = 7;

// Refusals after which the user stays and can correct the form.
constexpr int kMendable[] = {ResCode::PTOURNAMENT_ROOM_NAME_PICTOGRAPH_INCLUDED, ResCode::PTOURNAMENT_ROOM_NAME_NG_WORDS_INCLUDED,
    ResCode::PTOURNAMENT_ROOM_PASS_PICTOGRAPH_INCLUDED, ResCode::PTOURNAMENT_ROOM_MAX_NUM_INVALID,
    ResCode::PTOURNAMENT_CREATE_TEAM_POWER_OVER, ResCode::PTOURNAMENT_CREATE_TEAM_POWER_UNDER,
    ResCode::PTOURNAMENT_CREATE_TEAM_LIMIT_OVER};

// The smallest room for so many members; if none is large enough, the one with which a new form begins.
int GetBattlePlayers(int members) {
    // As the sizes rise, the first that fits is the smallest: 3 gives 4, 8 gives 8, and 0 gives 2.
    // For 17 none fits.
    for (int size : kBattlePlayers)
        if (members <= size) return size;
    return kBattlePlayers[0];
}

// A box to tick, and a field that can be used while the box is ticked.
struct ToggleInput : Component, OwnLook {
    ELEMENT(Toggle, mTgl, entry);
    ELEMENT(InputField, mInput, text("room_match_create_need_input_on"));
    void Dress() override;

    // The value decides the state of the box: an empty one leaves it unticked and the field
    // locked, any other ticks it and opens the field.
    void Show(const char* name, const String& value, int maxLength) {
        mTgl->SetText(T(name));
        // Set without notice because this can run again after a reset, when the handler of the
        // last call is still in place and would react.
        mTgl->SetIsOnWithoutNotify(!value.empty());
        mTgl->onValueChanged = bind(this, [this](bool isOn) {
            mInput->SetInteractable(isOn);
            // Unticking throws away what was typed, so ticking again begins with an empty field.
            if (!isOn) mInput->SetText("");
        });
        mInput->characterLimit = maxLength;
        mInput->SetText(value);
        mInput->SetInteractable(!value.empty());
    }
    // 0 stands for no limit and becomes an empty text, hence an unticked box; 5000 becomes "5000"
    // with the box ticked.
    void ShowScore(const char* name, int score) { Show(name, score ? Format::text("{0}", score) : String(""), kScoreDigits); }
    // The box has the last word: unticked means an empty text, whatever the field holds.
    String value() const { return mTgl->isOn() ? mInput->text() : String(""); }
    // The way back from ShowScore(): an unticked box, an empty field or a text that is no whole
    // number gives 0, which is no limit.
    int score() const { return int(Format::toWhole(value()).value_or(0)); }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtlTxt, text("room_match_create_title"));
    ELEMENT(Node, mForm);
    ELEMENT(Label, mLblTxt, text("room_match_create_settings"), heading, in(mForm));
    ELEMENT(Label, mNameLblTxt, text("room_match_create_room_name"), span(.3f), in(mForm));
    ELEMENT(InputField, mNameInput, span(.68f), in(mForm));
    ELEMENT(Label, mTypeLblTxt, text("room_match_create_room_type"), span(.3f), in(mForm));
    ELEMENT(Label, mTypeTxt, span(.4f), in(mForm));
    ELEMENT(Button, mChangeBtnPi, text("room_match_create_room_type_change"), span(.26f), in(mForm));
    ELEMENT(Label, mRestrictionLblTxt, text("room_match_create_entry_restriction"), span(.3f), in(mForm));
    ELEMENT(Shared::RadioBtn, mJoinRestriction, span(.68f), in(mForm));
    ELEMENT(ToggleInput, mUpperPowerRestriction, in(mForm));
    ELEMENT(ToggleInput, mLowerPowerRestriction, in(mForm));
    ELEMENT(ToggleInput, mRoomKey, in(mForm));
    ELEMENT(DeckRegistrationView, mDeckRegistration);
    ELEMENT(Button, mResetBtn, text("room_match_create_reset"), bottom, span(.27f));
    ELEMENT(Button, mSaveBtn, text("room_match_create_save"), bottom, span(.27f));
    ELEMENT(Button, mCreateBtnPi, text("room_match_create_room"), bottom, span(.46f), filled);
};

// The builder keeps the settings, the deck and the reserved room id, so they outlast a visit to
// the decks. The fields on screen are a second copy: ShowSettings() writes them from the settings
// and ReadSettings() takes them back. Requests are built from the settings alone, so whatever was
// typed must be read before it is sent.
class Scene : public Screen<Builder, View> {
    Settings& settings() const { return *mBuilder->mSettings; }
    Organization::DeckSelectionData& deck() const { return *mBuilder->mDeckSelectionData; }

    // Makes a new object each time, so the form may change it freely. Without a response to take
    // the name from, the name stays empty.
    Ref<Settings> defaults() const {
        auto made = New<Settings>();
        made->room_name = mBuilder->mResponse ? mBuilder->mResponse->default_room_name : String("");
        made->max_num = kBattlePlayers[0];
        made->pass = "";
        return made;
    }

    void Load() override {
        MatchPvP::SetBackground(*this, MatchPvP::SceneMode::PvPRoom);
        // An id other than 0 means that a room is held already. Going on would reserve a second
        // one and replace the settings and the deck that the user has just chosen.
        if (mBuilder->mRoomId) return;  // reserved on the first visit: the user comes back from choosing the deck

        // A copy, so that the form doesn't change what is stored.
        mBuilder->mSettings = Context2::PresetInfo ? shallowCopy(Context2::PresetInfo) : defaults();
        mBuilder->mDeckSelectionData = PresetDeck();
        // A stored 6 becomes 8, for example, so the form shows a size that the dialog offers too.
        settings().max_num = GetBattlePlayers(settings().max_num);  // the stored size may not be one that is offered

        // Whoever lacks tickets goes back to the list of rooms. Any other refusal leads home, as everywhere.
        auto refused = [](int code) {
            bool lacksTickets = code == ResCode::PTOURNAMENT_LACK_EN;
            if (lacksTickets) RORUR::Scene::Manager::BackSceneResultNothing();
            else Context::GoHome();
        };
        // The id from this answer goes along with each save and with the creation, and is what the
        // last dialog shows to be passed on.
        AddJob(PrivateTournamentCreateReserveRequest::Create(), [this](auto reply) { mBuilder->mRoomId = reply->room_id; },
            {.onLogicError = refused});
    }

    void Show() override {
        mView->mNameInput->widthLimit = kWidestName;
        mView->mChangeBtnPi->onClick = bind(this, &Scene::OnClickBattleTypeChange);
        // Reads first, because SavePreset() compares and sends the settings, not the fields on
        // screen.
        mView->mSaveBtn->onClick = bind(this, [this] {
            ReadSettings();
            SavePreset();
        });
        // The lambda drops the Routine that OnClickReset() returns, as a click has no use for it.
        mView->mResetBtn->onClick = bind(this, [this] { OnClickReset(); });
        mView->mCreateBtnPi->onClick = bind(this, &Scene::OnClickCreate);
        ShowSettings();
    }

    // Runs on each visit and again after a reset, so everything here must bear being set twice.
    void ShowSettings() {
        const Settings& shown = settings();
        mView->mNameInput->SetText(shown.room_name);
        mView->mTypeTxt->SetText(GetBattleTypeName(shown.max_num));

        // The number of the chosen tab is the value of is_private. ReadSettings() asks for it, so no callback is needed.
        int restriction = shown.is_private != 0 ? 1 : 0;
        mView->mJoinRestriction->SetBtns(
            {T("room_match_create_restriction_none"), T("room_match_create_restriction_friend")}, {}, restriction);

        mView->mUpperPowerRestriction->ShowScore("room_match_create_power_restriction_upper", shown.max_team_score);
        mView->mLowerPowerRestriction->ShowScore("room_match_create_power_restriction_lower", shown.min_team_score);
        mView->mRoomKey->Show("room_match_create_password", shown.pass, kKeyLength);

        DeckRegistrationView& registration = *mView->mDeckRegistration;
        registration.Show(
            {"room_match_create_deck_registrarion", "room_match_create_deck_select", "room_match_create_deck_select_info"},
            mBuilder->mDeckSelectionData, mBuilder->mRoomId);
        // Reads the form before this page makes way for the decks, to show it again when the user comes back.
        registration.mSelectBtnPi->onClick += bind(this, &Scene::ReadSettings);

        // Without a deck this button looks switched off, but a tap tells what is missing.
        mView->mCreateBtnPi->FakeInteractable(bool(deck().mData));
    }

    // Writes into the settings object in place. The size of the room is left out, because the
    // dialog for the type has put it there already. An unticked box arrives as 0 or as an empty
    // password.
    void ReadSettings() {
        Settings& read = settings();
        read.room_name = mView->mNameInput->text();
        read.is_private = mView->mJoinRestriction->CurrentTab();
        read.max_team_score = mView->mUpperPowerRestriction->score();
        read.min_team_score = mView->mLowerPowerRestriction->score();
        read.pass = mView->mRoomKey->value();
    }

    void OnClickBattleTypeChange() {
        auto choice = New<DialogFlexible::Argument>();
        choice->msg = T("room_match_create_select_match_type");
        // Buttons are added in the order of kBattlePlayers, so the number that comes back can
        // serve as an index into it.
        for (int size : kBattlePlayers) choice->buttons.add({GetBattleTypeName(size)});
        choice->close_button = {T("dialog_cancel")};
        choice->closed = bind(this, [this](int button) {
            // A negative number stands for no choice, and the size stays as it was.
            if (button < 0) return;
            // Button 2, for example, is the third one and gives a room for 8.
            settings().max_num = kBattlePlayers[button];
            // Only this text is renewed. ShowSettings() would put the settings back into the other
            // fields and wipe out what has been typed since they were last read.
            mView->mTypeTxt->SetText(GetBattleTypeName(settings().max_num));
        });
        choice->AddScene();
    }

    // ---- With the server

    // Saving the form and creating the room take the same fields.
    template <class Request>
    Ref<Request> requestWithSettings() const {
        // Taken as they stand: nothing here looks at the fields on screen, so the caller must have
        // read them or set the defaults. The deck isn't among the values sent.
        const Settings& from = settings();
        return Request::Create({.room_id = mBuilder->mRoomId,
            .max_num = from.max_num,
            .is_private = from.is_private,
            .pass = from.pass,
            .max_team_score = from.max_team_score,
            .min_team_score = from.min_team_score,
            .room_name = from.room_name});
    }

    // Sends only if something differs from the stored preset. The caller must have brought the
    // settings up to date.
    void SavePreset() {
        // Compares six values as one tuple, the texts through views, which are used up before
        // either object can change. The room id is sent but left out of the comparison. A new
        // field of the form has to be added here too, or a change in it alone would not be saved.
        auto fields = [](const Settings& of) {
            return std::tuple(
                of.room_name.view(), of.max_num, of.is_private, of.pass.view(), of.max_team_score, of.min_team_score);
        };
        // Checking for a preset first keeps the comparison from reaching into a null one. Without
        // a preset nothing counts as saved, and the request goes out.
        bool areFieldsSaved = Context2::PresetInfo && fields(settings()) == fields(*Context2::PresetInfo);
        // A changed deck is reason enough to send, even if the six values are equal.
        if (areFieldsSaved && !deck().mDirty) return;

        AddIndependentJob(requestWithSettings<PrivateTournamentPresetSaveRequest>(), [this](auto reply) {
            // Cleared only when the server has answered well, so that after a refusal the next
            // save sends again.
            deck().mDirty = false;
            if (reply->preset_info) Context2::PresetInfo = reply->preset_info;
        });
    }

    // Waits for the answer to the question, and on a no ends before anything has changed. On a yes
    // the defaults are shown and also saved, so they replace the stored preset as well.
    Routine OnClickReset() {
        if (!co_await Confirm(Dialog::ArgumentType1(T("room_match_create_settings_reset_confirm")))) co_return;
        // Replaces the whole object, so the references from settings() must be fetched anew after
        // this, as ShowSettings() and SavePreset() do.
        mBuilder->mSettings = defaults();
        deck().StoreData(nullptr);  // this counts as a change of the deck, so SavePreset() always sends
        ShowSettings();
        SavePreset();
    }

    void OnClickCreate() {
        if (!deck().mData)
            return Dialog::ArgumentType19(
                T("room_match_create_deck_unregisration"), T("room_match_create_deck_unregisration_msg"))
                ->AddScene();

        // Brings in what was typed since the form was last read; the request below takes its
        // values from the settings.
        ReadSettings();
        auto refused = [this](int code) {
            // For these codes the form stays open with its contents and its room id, so the user
            // can correct it and tap again. After any other code the list is refreshed and the
            // form closes.
            if (std::ranges::count(kMendable, code)) return;  // the server's message has told him what to correct
            mBuilder->mRoomTopReflesh();
            Close();
        };

        AddIndependentJob(requestWithSettings<PrivateTournamentCreateRequest>(),
            [this](auto reply) {
                // The list is refreshed at once, while this page stays under the dialog until that
                // is closed.
                mBuilder->mRoomTopReflesh();
                if (reply->preset_info) Context2::PresetInfo = reply->preset_info;
                auto done = New<CompleteDialog::Builder>();
                done->mRoomId = mBuilder->mRoomId;
                // Closing the dialog closes the form too, so the user can't create the same room a
                // second time from it.
                done->mOnClose = bind(this, &Scene::Close);
                done->AddScene();
            },
            {.onLogicError = refused});
    }
};

// ---- Looks

void ToggleInput::Dress() {
    using namespace engine::kit;
    // Box and field share a row. The field has a fixed width of 300, and the box with its text
    // grows into the rest; both are 76 high.
    row(node(), {}, kGap, kLeft);
    room(node(), {.width = 0, .growX = 1});
    put(node(), mTgl, mInput);
    paint(*mTgl.node(), kNothing, {});
    mTgl->label()->SetColor(kInk);
    room(*mTgl.node(), {.width = 0, .height = 76, .growX = 1});
    sized(mInput, 300, 76);
}

SCREEN("Prefabs/RoomMatch/roommatch_create_new", .top = Header::RoomMatch, .footer = false, .menu = false)

}  // namespace

namespace CompleteDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextTitle, text("room_match_create_dialog_title"));
    ELEMENT(Label, mTextMessage, text("room_match_create_dialog_info"));
    ELEMENT(Label, mRoomIdCaption, text("room_match_create_dialog_room_id"), note);
    ELEMENT(Label, mTextRoomID, large);
    ELEMENT(Button, mButtonCopy, text("room_match_create_dialog_copy"), body, span(.5f));
    ELEMENT(Button, mButtonPiShare, text("room_match_create_dialog_share"), body, span(.5f));
    ELEMENT(Button, mButtonPiClose, text("room_match_create_dialog_to_top"), filled, wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Made into text once, for the label and both buttons. The handlers hold copies of it and
        // need nothing from the scene.
        String id = Format::text("{0}", mBuilder->mRoomId);
        mView->mTextRoomID->SetText(id);
        mView->mButtonCopy->onClick = unbound([id] { RORUR::Common::NativePlugin::Clipboard::SetTextToClipboard(id); });
        mView->mButtonPiShare->onClick = unbound([id] { Palvo::Base::SocialShare::Share(id); });
        // Hands the callback to CloseWith(), so leaving this window and what follows from it are
        // one step.
        mView->mButtonPiClose->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOnClose); });
    }
};

SCREEN("Prefabs/RoomMatch/win_roommatch_create_confirm")

}  // namespace
}  // namespace CompleteDialog
}  // namespace Palvo::Scenes::RoomMatch::Create
