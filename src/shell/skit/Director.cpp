#include "shell/skit/Director.h"

#include "api/Skit.h"
#include "common/Gathering.h"
#include "engine/T.h"
#include "engine/engine.h"
#include "engine/space/Model.h"
#include "engine/space/Motion.h"
#include "framework/ab/Manager.h"
#include "framework/sound/BGM.h"
#include "model/AutoScheduling.h"
#include "model/Tutorial.h"
#include "model/open/Dialog.h"
#include "shell/skit/Commands.h"
#include "shell/skit/MessagePanel.h"
#include "ui/AbName.h"
#include "ui/Background.h"
#include "ui/Tween.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes;
using namespace Palvo::Scenes::Drama;
using namespace Palvo::Base::Sim3D;
using RORUR::Ab::Data;

namespace Palvo::Base::Drama {
namespace {

constexpr int kMostLines = 10000;          // a script that runs more lines without a wait goes round for ever
constexpr int kLongestWait = 60;           // seconds; a broken script may ask for more
constexpr float kAutoTime = 3;             // seconds from step to step when the story goes on without taps
constexpr float kHurriedAutoTime = 1.25f;  // seconds from step to step while the whole game goes on by itself
constexpr float kSecretarySize = .95f;     // in times the size of other people

bool isLeagueAuto() { return AutoScheduling::CurrentMode(AutoScheduling::Kind::League) != AutoScheduling::AutoStatus::DISABLE; }
bool isTowerAuto() { return AutoScheduling::CurrentMode(AutoScheduling::Kind::Tower) != AutoScheduling::AutoStatus::DISABLE; }

}  // namespace

// ---- Before it plays

void Director::Setup(const Ref<SSvSkitInfo>& skit, const Callback<>& ready) {
    m_onSetupDlgt = ready;
    mScript = New<Script>(skit ? skit : New<SSvSkitInfo>());
    LoadAB();
}

void Director::LoadAB() {
    // Calls OnFinished() when all that gets an expectOne() has loaded, but not before done().
    auto loading = New<Gathering>(bind(this, &Director::OnFinished));

    for (auto& roll : mScript->skit->roll_list) {
        if (!roll) continue;
        auto looks = SeenFromAfar(ModelOf(*mScript->skit, *roll));  // heads are small on this stage
        auto* model = Sim3DChara::Create(looks, loading->expectOne());
        model->node().SetParent(&node());
        model->SetActive(false);
        if (model->MdlSettings()->IsSecretary) model->node().SetLocalScale({kSecretarySize, kSecretarySize, kSecretarySize});
        m_charas[roll->roll_id] = New<ActorController>(model);
    }

    for (auto& [name, kind] : mScript->files) {
        auto data = RORUR::Ab::Manager::GetData(name);
        if (!data) logWarning("Invalid ", kind, " File:", name);
        else
            RORUR::Ab::Manager::Load(data, unbound([done = loading->expectOne()](const Ref<Data>& data) {
                if (!data->IsLoaded()) logWarning("OnError : LoadAB : ", data->name);
                done();
            }));
    }

    loading->done();
}

void Director::OnFinished() {
    auto ready = std::exchange(m_onSetupDlgt, {});
    ready();

    // Even now this is early enough: the screen opens in one of the next frames, with this picture and this music.
    constexpr bool kIsOn = true;
    if (mScript->initialBg) SetBG(mScript->initialBg);
    if (mScript->initialBgm) SetBGM(mScript->initialBgm, kIsOn);
}

void Director::SetMessagePanel(Palvo::Scenes::Drama::MessagePanel& panel, bool isHidePanel) {
    mMsgPnl = &panel;
    if (!isHidePanel) return;
    TweenAlpha::Get(panel.node(), "AlphaIn", 0, 1).Init(0);
    panel.SetActive(false);
}

void Director::SetViewScaller(Node& view) {
    mViewScallerGo = &view;
    view.SetActive(!mScript->hasMonthBegin);
}

// ---- Step by step

void Director::Play() {
    m_currentStep = 0;
    Step();
}

void Director::Tap() {
    if (isBlocked()) return;
    auto& text = *mMsgPnl->txtMessage;
    if (text.IsFinished || text.whole().empty()) Step();
    else text.Finish();
}

void Director::SetAuto(bool isAuto) {
    m_auto = isAuto;
    m_fTimer = 0;
}

void Director::CLRequestDone() {
    if (m_RequestWait) Step();
}

void Director::OnFrame() {
    if (m_waitTimer > 0) {
        m_waitTimer -= Clock::deltaTime();
        if (m_waitTimer <= 0) Step();
    }

    // Unlike a tap, this goes on whatever the story waits for. While a window lies over it, its screen has switched m_auto off.
    if (m_auto) m_fTimer += Clock::deltaTime();
    bool isHurried = isLeagueAuto() || isTowerAuto();
    if (m_fTimer >= (isHurried ? kHurriedAutoTime : kAutoTime)) Step();
}

// A command may call this while its own line still runs. Then the next line follows when that one is done.
void Director::Step() {
    bool wasAside = std::exchange(m_RequestWait, false);
    if (wasAside) m_onAside(false);
    m_fTimer = m_waitTimer = 0;
    mGoesOn = true;

    if (std::exchange(mIsStepping, true)) return;
    if (mMsgPnl) {
        mMsgPnl->txtMessage->immidiate = isLeagueAuto();  // everywhere else, the words are typed
        mMsgPnl->txtMessage->RunAnimArrow(false);
    }

    for (int linesRun = 0; mGoesOn; ++linesRun) {
        mGoesOn = false;
        if (linesRun < kMostLines) {
            bool isFollowed = ExecLine();
            mGoesOn = mGoesOn || isFollowed;  // what the line has done may have asked for the next step as well
        } else {
            logWarning("DramaDirector: the script goes round for ever");
            End();
        }
    }
    mIsStepping = false;
}

// Returns true when the next line follows at once.
bool Director::ExecLine() {
    if (m_stopExec || m_currentStep < 0) return false;
    if (m_currentStep >= mScript->lines.size()) {
        End();
        return false;
    }

    const Line& line = mScript->lines[m_currentStep];
    ++m_currentStep;  // before the command runs, since that may jump elsewhere
    const Command* command = findCommand(line.text(0));
    if (!command || !command->run) return true;

    bool waits = false;
    if (!line.fits(command->fields)) logWarning("DramaDirector can't read:", line.whole());
    else engine::guarded([&] { waits = command->run(*this, line); });

    // The view stays hidden behind the card of a new month, and after the end of the story.
    bool isSeen = waits && m_currentStep >= 0 && command->name != "MONTH_BEGIN";
    if (isSeen && mViewScallerGo) mViewScallerGo->SetActive(true);
    return !waits;
}

bool Director::End() {
    m_currentStep = -1;
    m_onFinishDlgt();
    return true;
}

bool Director::Jump(const String& label) {
    if (int* line = mScript->labels.find(label)) m_currentStep = *line + 1;  // the line after the label's own
    else logWarning("DramaDirector unknown label:", label);
    return false;
}

bool Director::Wait(int64_t seconds) {
    m_waitTimer = float(std::min<int64_t>(seconds, kLongestWait));
    return seconds > 0;
}

// ---- Answers from outside

bool Director::Request(int64_t id) {
    if (!m_onReuqestDlgt) return false;
    auto* info = mScript->skit->cl_flag_info_list.find([&](auto& one) { return one && one->flag_idx == id; });
    m_RequestWait = true;
    m_onReuqestDlgt(*this, int(id), info ? *info : nullptr);
    if (m_RequestWait) m_onAside(true);  // unless the request has been done at once
    return true;
}

// Both fields are numbers of texts. That of the chosen text is also the answer.
bool Director::Select(const Line& line) {
    auto dialog = Dialog::ArgumentType1(T("drama_dialog_selection"), bind(this, [this, line](Dialog::Index index) {
        strLatestResult = line.text(index == Dialog::Index::Ok ? 1 : 2);
        Step();
    }));
    dialog->buttons = {{mScript->GetMessage(line.number(1))}, {mScript->GetMessage(line.number(2))}};
    dialog->AddScene();
    return true;
}

bool Director::SelectChoice(const Line& line) {
    auto window = New<SelectChoice::Builder>();
    window->mQuestion = mScript->GetMessage(line.number(1));

    // Field 1 is the question. Each answer has one of the fields after it, which is its key and the number of its text.
    constexpr int kMostAnswers = 4;
    for (int i = 1; i <= kMostAnswers; ++i) {
        String key = line.text(i + 1);
        bool isFirst = i == 1;  // always offered, even if it is empty
        if (isFirst || !key.empty()) window->mAnswerList.add({key, mScript->GetMessage(line.number(i + 1)), i});
    }
    if (!window->mAnswerList.find([](auto& answer) { return !answer.mMsg.empty(); })) {
        logWarning("DramaDirector: a question without answers:", line.whole());
        return false;
    }
    window->mSelectAnswerCb = bind(this, &Director::Answer);
    window->mClosedCb = nextStep();
    window->AddScene();
    return true;
}

void Director::Answer(const Palvo::Scenes::Drama::SelectChoice::Answer& answer) {
    using namespace Tutorial::Manager;
    SelectChoiceResultIdx = answer.mIndex;
    strLatestResult = answer.mKey;

    // The tutorial collects the answers for the server.
    if (IsTutorialChapter(Drama_Question_And_Prize) && mRewardChoices) mRewardChoices.add(answer.mIndex);
}

bool Director::ShowSummary() {
    if (mScript->mSummaryList.empty()) {
        logWarning("Broken SUMMRY code.");
        return true;  // the next tap goes on
    }
    auto window = New<Summary::Builder>();
    window->mSummaryData = mScript->mSummaryList.first();
    mScript->mSummaryList.removeAt(0);
    window->mCloseCb = nextStep();
    window->IsOverlay = isOverlay();
    window->AddScene();
    return true;
}

bool Director::ShowMonth() {
    auto card = New<Month::Builder>();
    card->mMonth = mScript->skit->month_begin_month;
    card->mMonthBgBase = mScript->skit->month_bg_base;
    card->mClosedCb = nextStep();
    card->AddScene();
    return true;
}

// ---- People, words and pictures

void Director::SetActiveMessagePanel(bool shown) {
    if (!mMsgPnl) return;
    if (!shown) {
        TweenAlpha& fade = TweenAlpha::Get(mMsgPnl->node(), "AlphaIn", 0, 1);
        fade.SetEndCb(bind(mMsgPnl.get(), [panel = mMsgPnl.get()] { panel->SetActive(false); }));
        fade.To(0);
        return;
    }

    TweenAlpha* fade = TweenAlpha::Get(mMsgPnl->node(), "AlphaIn");  // nullptr until the panel has been hidden for the first time
    bool isHidden = fade && (!mMsgPnl->node().active() || fade->toValue() == 0);  // also while it fades out
    if (!isHidden) return;
    mMsgPnl->SetActive(true);
    fade->SetEndCb({});  // the one that hiding has set would switch the panel off
    fade->PlayFromStart();
}

void Director::ExecSetText(int64_t char1, int64_t char2, int64_t message, bool showChara) {
    SetActiveMessagePanel(true);
    ++m_waitCnt;
    int64_t speaker = char2 >= 1 ? char2 : char1;  // of two people, the one on the right speaks
    auto placing = New<Gathering>(bind(this, [this, speaker, message] {
        --m_waitCnt;
        Speak(speaker, message);
    }));
    if (showChara && char1) Attach(kLeft, char1, placing->expectOne());
    if (showChara && char2) Attach(kRight, char2, placing->expectOne());
    placing->done();
}

void Director::Speak(int64_t role, int64_t message) {
    auto roll = mScript->GetRoll(role);
    LogItem said = {roll ? roll->name : String(""), mScript->GetMessage(message)};
    if (mSpeaker) mSpeaker->StopTalk();
    mSpeaker = Actor(role);
    if (mSpeaker) mSpeaker->StartTalk();
    mMsgPnl->txtMessage->RegistFinishCb(bind(this, [this] {
        if (mSpeaker) mSpeaker->StopTalk();
    }));
    mMsgPnl->Say(said.name, said.talk);
    m_log.add(said);
}

void Director::Attach(int place, int64_t role, const Callback<>& done) { m_places[place]->SetAttach(Actor(role), done); }

bool Director::Enter(int place, int64_t role) {
    ++m_waitCnt;
    Attach(place, role, bind(this, [this] {
        --m_waitCnt;
        Step();
    }));
    return true;
}

void Director::ShowEffect(const String& name, bool shown) {
    Handle<Node>& effect = m_effs[name];
    if (shown && !effect) effect = AddEffect(name);
    if (effect) effect->SetActive(shown);
}

// Adds an effect. The bundle of its model may also have a motion.
Node* Director::AddEffect(const String& name) {
    auto data = RORUR::Ab::Manager::GetData(name + ".prefab");
    auto model = RORUR::Ab::Manager::LoadAsset<engine::Model>(data);
    if (!model) logWarning("Effect Prefab is Null. prefab is ", name, ".prefab");
    if (!model || !m_effScene) return nullptr;
    m_effScene->SetActive(true);
    Node* effect = model->Instantiate(m_effScene->m_AttachTransform());
    if (auto motion = RORUR::Ab::Manager::LoadAsset<engine::Motion>(data, name + ".anim"))
        effect->AddComponent<MotionPlayer>()->Play(motion);
    return effect;
}

// The player with this role comes in with the trophy and lifts it. The script goes on meanwhile, but taps do nothing.
void Director::ShowTrophy(int64_t role, int64_t id) {
    auto trophy = RORUR::Ab::Manager::LoadAsset<engine::Model>(AbName::Drama::Trophy(id));
    auto actor = Actor(role);
    if (!trophy || !actor || !actor->model()) return;
    actor->model()->GiveItem(*trophy);
    actor->model()->SetMotion(Motion::Torphy);

    constexpr bool kIn = true;
    Callback<> arrived = bind(this, [this] { --m_waitCnt; });
    ++m_waitCnt;
    Attach(kRight, role, bind(this, [actor, arrived] { actor->Fade(kIn, arrived); }));
}

void Director::ShowItem(const String& name, Define::Position position) {
    auto picture = RORUR::Ab::Manager::LoadAsset<engine::Texture>(name + ".png");
    if (!picture || !mPanelRoot) return;
    Handle<RawImage>& image = m_items[name];
    if (!image) image = Node::Create("drama_item", mPanelRoot.get())->AddComponent<RawImage>();
    image->SetTexture(picture);
    Node& node = image->node();
    node.SetAnchorMin({.5f, .5f});
    node.SetAnchorMax({.5f, .5f});
    node.SetSizeDelta({float(picture->width()), float(picture->height())});
    node.SetAnchoredPosition(Define::GetPosition(position));
    TweenGraphicAlpha::Get(node, "AlphaCtrl", 0, 1).PlayFromStart();
}

void Director::HideItems() {
    for (auto& [name, image] : m_items)
        if (image) TweenGraphicAlpha::Get(image->node(), "AlphaCtrl", 0, 1).Rewind();
}

void Director::SetBG(const String& name) {
    if (name == CurrentBG) return;
    CurrentBG = name;
    auto picture = RORUR::Ab::Manager::LoadAsset<engine::Texture>(name + ".png");
    if (picture) BG::Manager::Set(name + ".png", picture);
    else logWarning("Invalid BG:", name, ".png");
}

void Director::SetBGM(const String& name, bool on) {
    if (on && name != Script::kNoMusic) RORUR::Sound::BGM::Player::Play(name);
    else RORUR::Sound::BGM::Player::Stop();
}

}  // namespace Palvo::Base::Drama
