#include "common/AppSettings.h"
#include "engine/Loop.h"
#include "framework/OsServices.h"
#include "framework/Push.h"
#include "framework/Vibrator.h"
#include "tests/Phone.h"

#include <gtest/gtest.h>

using engine::Loop;

TEST(Push, registersTheDeviceOnceItAndThePlayerAreKnown) {
    Phone phone;
    Node* node = Node::Create("managers");
    node->AddComponent<Palvo::Base::AppSettings::Manager>();
    auto* push = node->AddComponent<RORUR::PellaPass::Qnib::Manager>();
    push->RequestDeviceToken();
    Loop::frame(0);
    // A token alone registers nothing; the account has to be known too.
    EXPECT_EQ(phone.taken(), "");
    push->StartInitialize("account");
    EXPECT_EQ(phone.taken(), "regist=token,account ");
    Loop::message("managers", "OnDeviceTokenReceived", "another");
    Loop::frame(0);
    EXPECT_EQ(phone.taken(), "") << "once a run";
}

TEST(Vibrator, doesWhatTheDeviceCan) {
    using RORUR::Vibrator::Manager, RORUR::Vibrator::SineWave;
    Manager::createCommon(Manager::CommonType::ONCE);  // this computer: nothing
    Phone phone;
    Manager::createCommon(Manager::CommonType::TWICE);
    Manager::createCommon(Manager::CommonType::ONCE);
    Manager::createWaveform(SineWave([](float time) { return time * 2; }, 1000, 3));
    // The wave's 1000 ms fall into 3 steps of 333. The first is .333 * 2 * 255 = 169.8, cut to
    // 169; the later ones pass 1 and are held at 255.
    EXPECT_EQ(phone.taken(), "vibrate=0,150,100,400/0,255,0,255 vibrate=0,400/0,255 vibrate=0,333,333,333/0,169,255,255 ");
    phone.isStrong = false;
    Manager::createOneShot(300, 128);
    Manager::SetIsEnable(false);
    Manager::createOneShot(300, 128);
    EXPECT_EQ(phone.taken(), "vibrate=0,300/ cancel= ");
}

TEST(Permission, eachRequestWaitsForItsOwnAnswer) {
    using Palvo::Base::Permission::Manager;
    struct Asking : Phone {
        Callback<bool> answer;
        void askForCamera(const Callback<bool>& answered) override { answer = answered; }
    } phone;
    std::string order;
    auto ask = [&](char name) {
        // Name and string are parameters, not captures: the coroutine outlives this temporary
        // lambda, but keeps its parameters.
        [](std::string& order, char name) -> Routine {
            co_await Manager::Request();
            order += name;
        }(order, name);
        // Returned as a copy, since the next request overwrites the field.
        return phone.answer;
    };

    auto first = ask('a');
    auto second = ask('b');
    second(true);
    Loop::frame(0);
    EXPECT_EQ(order, "b");
    EXPECT_TRUE(Manager::HasPermission());

    first(false);
    Loop::frame(0);
    EXPECT_EQ(order, "ba");
    EXPECT_FALSE(Manager::HasPermission());
}
