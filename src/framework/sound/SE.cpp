/*
 * Plays short sounds on a pool of sources, where a channel number is an index into the pool.
 * Initialize fills the pool; until then no channel exists, so playing gives -1 and the calls on
 * single channels have no effect. A cue sheet has to be loaded before its sounds can play, here or
 * by other code, since both share the same set of sheets. The sheets that were loaded through here
 * are also listed, which tells Clear what to remove.
 */
#include "framework/sound/SE.h"

#include "engine/Node.h"
#include "framework/sound/Sheets.h"

namespace RORUR::Sound::SE {

using engine::CueSheets;
using Status = SoundSource::Status;

namespace {

std::vector<Handle<SoundSource>> sourceArray;
Array<String> cueSheetList(0);

// The cast turns -1 into 4294967295, so a single comparison rejects negative channels as well as
// those past the end.
SoundSource* at(int channel) { return uint32_t(channel) < sourceArray.size() ? sourceArray[size_t(channel)].get() : nullptr; }

bool isFree(SoundSource& source) { return source.status() == Status::Stopped || source.status() == Status::PlayEnd; }

int firstFree() {
    for (int i = 0; i < int(sourceArray.size()); ++i)
        if (isFree(*at(i))) return i;
    return -1;
}

template <class Cue>
int play(const String& sheet, const Cue& cue, int channel) {
    if (!CueSheets::Has(sheet)) return -1;
    // A valid channel is kept even if it is busy. With 8 channels, both -1 and 8 lead to the
    // search; if that finds none, channel becomes -1, at() gives null and -1 is returned.
    if (!at(channel)) channel = firstFree();
    if (SoundSource* source = at(channel)) {
        source->cueSheet = sheet;
        source->Play(cue);
    }
    return channel;
}

// Clear removes only the sheets that this player has brought, and none that was there before.
void remember(const String& name, bool wasThere) {
    // The second check keeps a sheet that failed to load off the list.
    if (!wasThere && CueSheets::Has(name)) cueSheetList.add(name);
}

}  // namespace

bool Player::Ready() { return !sourceArray.empty(); }

void Player::Initialize(Node* parent, int channelNum) {
    if (Ready()) return;
    Node* go = Node::Create("se_source", parent);
    for (int i = 0; i < channelNum; ++i) sourceArray.push_back(go->AddComponent<SoundSource>());
}

void Player::AddCueSheet(const String& cueSheetName, bool streamingAssets, bool useAwb) {
    // This must be asked before loading, as afterwards a new sheet looks the same as an old one.
    bool wasThere = CueSheets::Has(cueSheetName);
    LoadCueSheet(cueSheetName, streamingAssets ? Place::StreamingAssets : Place::Bundles, useAwb);
    remember(cueSheetName, wasThere);
}

void Player::AddCueSheetPathName(const String& path, const String& cueSheetName, bool useAwb) {
    bool wasThere = CueSheets::Has(cueSheetName);
    LoadCueSheet(cueSheetName, path, useAwb);
    remember(cueSheetName, wasThere);
}

void Player::RemoveCueSheet(const String& cueSheetName) {
    if (!CueSheets::Has(cueSheetName)) return;
    // Sources let go of the sheet before it is removed.
    for (auto& source : sourceArray) {
        if (source->cueSheet != cueSheetName) continue;
        source->Stop();
        source->cueSheet = "";
    }
    CueSheets::Remove(cueSheetName);
    cueSheetList.remove(cueSheetName);
}

void Player::Clear() {
    // The list is emptied in the same step, so a repeated Clear removes nothing twice.
    for (auto& name : std::exchange(cueSheetList, Array<String>(0))) CueSheets::Remove(name);
}

int Player::Play(const String& cueSheetName, int id, int channel) { return id < 0 ? -1 : play(cueSheetName, id, channel); }
int Player::Play(const String& cueSheetName, const String& name, int channel) {
    return name.empty() ? -1 : play(cueSheetName, name, channel);
}

void Player::Stop() {
    for (auto& source : sourceArray) source->Stop();
}

void Player::Stop(int channel) {
    if (SoundSource* source = at(channel)) source->Stop();
}

Status Player::GetStatus(int channel) {
    SoundSource* source = at(channel);
    return source ? source->status() : Status::Error;
}

void Player::SetControl(int index, const String& controlName, float val) {
    if (SoundSource* source = at(index)) source->SetControl(controlName, val);
}

void Player::SetSelectorLabel(int index, const String& selector, const String& label) {
    if (SoundSource* source = at(index)) source->SetSelectorLabel(selector, label);
}

void Player::SetVolume(float volume) { SoundSource::SetCategoryVolume("SE", volume); }
float Player::GetVolume() { return SoundSource::CategoryVolume("SE"); }

void Player::SetVolume(float volume, int channel) {
    if (SoundSource* source = at(channel)) source->SetVolume(volume);
}

}  // namespace RORUR::Sound::SE
