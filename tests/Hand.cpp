#include "tests/Hand.h"

#include "api/http/Manager.h"
#include "common/ThreadPool.h"
#include "engine/Window.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "engine/ui/Selectable.h"
#include "model/open/Page.h"
#include "sandbox/server/Server.h"
#include "shell/Boot.h"
#include "shell/login/Manager.h"
#include "shell/scene/Screen.h"

#include <gtest/gtest.h>

#include <filesystem>

using engine::Probe, engine::Window;

namespace {

constexpr int kPatience = 300;       // frames

struct Builder : Page<"Blank"> {};
struct View : DaskExtensions::ViewBase {};
struct Scene : Screen<Builder, View> {};
SCREEN("Prefabs/Test/blank")

bool isWorkedAt() {
    auto sent = [](auto& request) { return request->phase() == RORUR::Http::Request::ReqWait; };
    return RORUR::Http::Manager::Requests().find(sent) || !RORUR::Thread::ThreadPool::IsProcessDone();
}

void frame() {
    pass(1.f / 60);
    while (isWorkedAt()) pass(0);
}

}  // namespace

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
        Node* node = Probe::find(what, row);
        trouble = node ? Probe::obstacle(*node) : "it isn't there";
        if (!trouble.empty()) continue;
        Probe::press(*node);
        frame();
        Probe::release(*node);
        return settle();
    }
    ADD_FAILURE() << "can't press " << what << " " << row << ": " << trouble << "\non the screen: " << Probe::seen();
}

std::string shown(std::string_view what, int row) {
    frame();
    Node* node = Probe::find(what, row);
    return node ? Probe::text(*node) : "";
}

bool usable(std::string_view what, int row) {
    frame();
    Node* node = Probe::find(what, row);
    auto* control = node ? node->GetComponent<Selectable>() : nullptr;
    return node && (!control || control->usable()) && Probe::obstacle(*node).empty();
}

void picture(std::string_view name) {
    std::filesystem::create_directories("build/pictures");
    Window::savePicture("build/pictures/" + std::string(name) + ".png");
}

void pass(float seconds) {
    static bool opened = (Window::openUnseen(750, 1334), true);
    if (opened) Window::frame(seconds);
}

sandbox::Server& server() {
    static sandbox::Server one;
    return one;
}

void boot() {
    server().tellClient();
    Palvo::Boot("Blank");
    settle();
}

void logIn() {
    RORUR::Login::Manager::GetUrl([](int) { RORUR::Login::Manager::Login({}); });
    settle();
}

void open(const Ref<Palvo::Open::Builder>& screen) {
    static bool isIn = (boot(), logIn(), true);
    if (isIn) screen->ChangeScene();
    settle();
}

void answer(const std::string& call, const std::string& reply) { server().next(call + ".do", reply); }
std::string lastSent() { return server().calls().back(); }
