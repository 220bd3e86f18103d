// What a screen loads before it opens, and leaves behind.
#include "chara3d/Sim3DChara.h"
#include "framework/ab/Manager.h"
#include "framework/sound/BGM.h"
#include "framework/sound/SE.h"
#include "framework/ui/Manager.h"
#include "shell/scene/Base.h"
#include "shell/scene/CueSheetUse.h"
#include "ui/Waits.h"

namespace Palvo::Scene {

// Each load takes a progress id, registers it with addProgress() and marks it done in its
// callback, and this holds the screen back until then. Cue sheets are counted per name in one map
// that scenes and CueSheetUse objects share, so a sheet goes only with its last user. Sheets and
// figures are listed in the scene and given up together in releaseAssets(), while the background
// view lies outside that and needs its own removal.
static constexpr bool kDone = true;

// How many use each sheet: the next scene may load one before the previous scene has ended.
static Map<String, int> gCueSheetUsers;

// With two users the count falls from 2 to 1 and the sheet stays; the second release brings it to
// 0 and removes it. Each call must match one earlier increment.
static void releaseCueSheet(const String& name) {
    int& users = gCueSheetUsers[name];
    --users;
    if (users == 0) RORUR::Sound::SE::Player::RemoveCueSheet(name);
}

CueSheetUse::CueSheetUse(const String& name) : mName(name) { ++gCueSheetUsers[name]; }
CueSheetUse::~CueSheetUse() { releaseCueSheet(mName); }

uint32_t Base::AddJob(const String& abName, OnLoaded doneCb) {
    uint32_t id = uniqueProgressId();
    addProgress(id);
    RORUR::Ab::Manager::Load(
        RORUR::Ab::Manager::GetData(abName), unbound([self = Ref<Base>(this), id, abName, doneCb](Ref<RORUR::Ab::Data>) {
            // Comes before the check for a closed screen, so the progress ends in either case;
            // only the caller's callback is dropped.
            self->setDoneProgress(id, kDone);
            if (doneCb && !self->isGone()) doneCb(abName);
        }));
    return id;
}

uint32_t Base::AddJobLoadSe(const String& abName, OnLoaded doneCb) {
    // Listed once per call, like the count below: a sheet asked for twice is also released twice.
    mCueSheets.add(abName);
    ++gCueSheetUsers[abName];
    return AddJob(abName + ".cue", [abName, doneCb](String name) {
        RORUR::Sound::SE::Player::AddCueSheet(abName);
        if (doneCb) doneCb(name);
    });
}

void Base::AddJobLoadBgmNPlay(const String& abName, OnLoaded doneCb) {
    // Both callbacks share this counter, so music starts with whichever file comes second.
    auto left = std::make_shared<int>(2);  // files that haven't come yet
    auto loaded = [left, abName, doneCb](String name) {
        --*left;
        if (*left > 0) return;
        RORUR::Sound::BGM::Player::Play(abName);
        if (doneCb) doneCb(name);
    };
    AddJob(abName + ".cue", loaded);
    AddJob(abName + ".wave", loaded);
}

void Base::PlayBgmAfter(float delay, const String& name) {
    mBgmToCome = name;
    After(*mainView(), seconds(delay), bind(this, &Base::playBgmToCome));
}

void Base::playBgmToCome() {
    // The exchange empties the name, so whichever comes first, the timer or OnNextScene(), plays
    // the music and the other finds nothing.
    if (mBgmToCome) RORUR::Sound::BGM::Player::Play(std::exchange(mBgmToCome, nullptr));
}

uint32_t Base::Add3DManagerJob(int headcoachId, Palvo::Base::Sim3D::Motion motion, const Add3DManagerJobDlg& cb) {
    using namespace Palvo::Base::Sim3D;
    uint32_t id = uniqueProgressId();
    addProgress(id);
    // The load may call back before Create has returned.
    auto isLoaded = std::make_shared<bool>();
    Handle<Sim3DChara> chara = Sim3DChara::Create(MdlSettingManager(headcoachId), unbound([isLoaded] { *isLoaded = true; }));
    // Listed before the model has loaded, so releaseAssets() also destroys a figure that is still
    // loading.
    mFigures.add(&chara->node());
    DaskExtensions::After(*chara, until([isLoaded] { return *isLoaded; }), bind(this, [this, id, chara, motion, cb] {
        setDoneProgress(id, kDone);
        chara->SetMotion(motion);
        cb(*chara);
    }));
    return id;
}

Component* Base::setBottommostBg(const String& path, const engine::ComponentType& type) {
    RemoveBottommostBg();
    Component* view = RORUR::Ui::Manager::create(path, type, {.layer = RORUR::Ui::Layer::BG, .look = Look::Poster});
    mCacheBgGo = &view->node();
    return view;
}

static Routine destroyAfter(Handle<Node> node, float delay) {
    if (delay > 0) co_await seconds(delay);
    // The handle is asked again after the delay, since the node may have been destroyed meanwhile.
    if (node) node->Destroy();
}

// The field is emptied at once, so a view set during the delay isn't destroyed with the old one.
void Base::RemoveBottommostBg(float delay) { destroyAfter(std::exchange(mCacheBgGo, nullptr), delay); }

void Base::releaseAssets() {
    // Taking the list out first keeps a second call from lowering the counts again.
    for (auto& sheet : std::exchange(mCueSheets, {})) releaseCueSheet(sheet);
    for (auto& figure : std::exchange(mFigures, {}))
        if (figure) figure->Destroy();
}

void Base::OnNextScene() {
    playBgmToCome();                  // or a next screen without music of its own would stay silent
    RORUR::Ab::Manager::UnloadAll();  // the pictures that are shown stay, since their elements hold them
}

}  // namespace Palvo::Scene
