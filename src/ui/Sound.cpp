/*
 * Passes sounds on to Player and notes the last one together with its frame. ClickSE relies on
 * that note: its click stays silent if any sound was already requested through PalvoSound in the
 * same frame. Long presses go through the node's EventListener instead and skip this check.
 */
#include "ui/Sound.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Template.h"
#include "framework/sound/SE.h"
#include "ui/EventListener.h"

namespace Palvo {
namespace Sound {
namespace {

using RORUR::Sound::SE::Player;

constexpr float RAPID_BORDER = .1f;  // seconds
constexpr const char* kTap = "se_sys 1";

String gLast;
int gFrame = -1;
// Starting at -1 keeps the first tap from counting as rapid: at time 0 the interval is 1, well
// above RAPID_BORDER.
double gTapTime = -1;

void record(const String& cueSheetName, const String& name) {
    gLast = cueSheetName + " " + name;
    gFrame = Clock::frameCount();
    // Only the tap sound is timed. kTap has to match the sheet, space and number exactly as joined
    // above.
    if (gLast != kTap) return;
    double interval = Clock::time() - gTapTime;
    // Updated even while the log is off, so that switching it on compares with the real previous
    // tap.
    gTapTime = Clock::time();
    if (PalvoSound::mIsSoundLog && interval < RAPID_BORDER)
        logInfo("サウンドが連続して再生されています キューシート名:", cueSheetName, " サウンド:", name,
            " 音の間隔:", float(interval),
            "\nこの通知はDebugMenuのUser→Velmore→サウンド連続再生検知のトグルスイッチでオフにできます");
}

}  // namespace

int PalvoSound::Play(const String& cueSheetName, int id, int channel) {
    // The number becomes text, so both overloads leave the same kind of record. It is made before
    // Player is called and doesn't depend on the result.
    record(cueSheetName, Format::number(int64_t(id)));
    return Player::Play(cueSheetName, id, channel);
}

int PalvoSound::Play(const String& cueSheetName, const String& name, int channel) {
    record(cueSheetName, name);
    return Player::Play(cueSheetName, name, channel);
}

SoundSource::Status PalvoSound::GetStat(int channel) { return Player::GetStatus(channel); }
String PalvoSound::LastPlayed() { return gLast; }
bool PalvoSound::HasPlayedNow() { return gFrame == Clock::frameCount(); }

}  // namespace Sound

namespace Base::SE {

using Sound::PalvoSound;

void ClickSE::OnStart() {
    if (!mIsPlayLongPressSe) return;
    EventListener& listener = EventListener::Get(node());
    listener.mSeType = int(mLongPressType);

    // By itself, the listener would be silent when another sound has just begun.
    listener.mOnLongPressSe = [](int type) { PalvoSound::PlaySe(se_sys(type)); };
}

void ClickSE::PlayClickSE() {
    if (!PalvoSound::HasPlayedNow()) PalvoSound::PlaySe(m_SeType);
}

void ClickSE::OnPointerClick(PointerEvent&) {
    // A node without a Selectable clicks too; only a control that can't be used is silent.
    auto* control = node().GetComponent<Selectable>();
    if (!control || control->usable()) PlayClickSE();
}

// Copies the settings only; hooking up the listener is left to OnStart().
void ClickSE::CopyFrom(const Component& other) {
    auto& from = static_cast<const ClickSE&>(other);
    m_SeType = from.m_SeType;
    mIsPlayLongPressSe = from.mIsPlayLongPressSe;
    mLongPressType = from.mLongPressType;
}

}  // namespace Base::SE
}  // namespace Palvo

void engine::giveClickSound(Node& control, bool isWayOut) {
    using namespace Palvo;
    control.AddComponent<Base::SE::ClickSE>()->m_SeType = isWayOut ? se_sys::SE_SYSTEM_CANCEL : se_sys::SE_SYSTEM_TAP;
}
