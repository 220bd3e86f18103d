/*
 * Plays the person in front of the game: it presses, types and reads what is on the screen.
 * Lookups and presses let a frame run first, so they meet the screen in its present state. The
 * window opens unseen with the first frame. What goes wrong is reported as a failure of the
 * running test, which then continues.
 */
#include "tests/Hand.h"

#include "engine/Node.h"
#include "engine/Sound.h"
#include "engine/Window.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "engine/ui/Selectable.h"
#include "tools/Unattended.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

using engine::Probe, engine::Window;

namespace {

constexpr int kPatience = 300;  // frames

void openWindow() {
    static bool isOpen = false;
    // exchange() returns the old value, so only the first call opens a window.
    if (!std::exchange(isOpen, true)) Window::openUnseen(750, 1334);
}

void frame() {
    openWindow();
    Palvo::Unattended::frame();
}

// Looks at the node itself, then at everything under it, and doesn't ask whether a node is active.
bool hasBelow(const Node& node, std::string_view name) {
    if (node.name() == name) return true;
    for (auto& child : node.children())
        if (hasBelow(*child, name)) return true;
    return false;
}

// "Not there" must not pass for a misspelt name, or on the wrong screen.
Node* find(std::string_view what, int row) {
    frame();
    Node* node = Probe::find(what, row);
    // "mResetBtn" passes as an element's name; "menu" and a lone "m" are taken for text and may be
    // missing without a failure.
    bool isElementName = what.size() > 1 && what[0] == 'm' && !std::islower(what[1]);
    if (!node && isElementName && !exists(what)) ADD_FAILURE() << "nothing is named " << what << ", not even something hidden";
    return node;
}

}  // namespace

bool exists(std::string_view name) { return hasBelow(*Node::SceneRoot(), name) || hasBelow(*Node::KeptRoot(), name); }

void pass(float seconds) {
    openWindow();
    Window::frame(seconds);
}

void settle(int frames) {
    while (frames--) frame();
}

void press(std::string_view what, int row) {
    if (what == "back") {
        Input::key(Key::Back);
        return settle();
    }

    std::string trouble;
    for (int i = 0; i < kPatience; ++i) {
        frame();
        // Looked up anew in every frame, as the element may come late or be replaced. `trouble`
        // keeps the last obstacle for the message.
        Node* node = Probe::find(what, row);
        trouble = node ? Probe::obstacle(*node) : "it isn't there";
        if (!trouble.empty()) continue;
        Probe::press(*node);
        // The finger stays down for one frame, so the game sees the press before the release.
        frame();
        Probe::release();
        return settle();
    }
    ADD_FAILURE() << "can't press " << what << " " << row << ": " << trouble << "\non the screen: " << Probe::seen();
}

void type(std::string_view what, std::string_view text) {
    press(what);
    Input::key(Key::End);
    // One key press for each byte of the old text, counted once at the start. Beyond ASCII that is
    // more than there are characters.
    for (size_t i = shown(what).size(); i--;) Input::key(Key::Erase);
    Input::type(text);
    settle(1);
}

std::string shown(std::string_view what, int row) {
    Node* node = find(what, row);
    return node ? Probe::text(*node) : "";
}

bool usable(std::string_view what, int row) {
    Node* node = find(what, row);
    auto* control = node ? node->GetComponent<Selectable>() : nullptr;
    // Something without a Selectable, such as a plain text, only has to be there and uncovered.
    return node && (!control || control->usable()) && Probe::obstacle(*node).empty();
}

void picture(std::string_view name) {
    if (!getenv("PICTURES")) return;
    std::filesystem::create_directories("build/pictures");
    Window::savePicture("build/pictures/" + std::string(name) + ".png");
}

bool isHeard(std::string_view sheet) {
    std::vector<SoundSource*> channels = Node::FindActive("se_source")->GetComponents<SoundSource>();
    return std::ranges::any_of(channels, [sheet](SoundSource* channel) {
        return channel->cueSheet == sheet && channel->status() != SoundSource::Status::Stopped;
    });
}

void startDrawing() { Window::savePicture(std::filesystem::temp_directory_path() / "first.png"); }
