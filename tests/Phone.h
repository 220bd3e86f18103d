#pragma once

#include "engine/device/Services.h"

#include <string>

// A phone with all services. It notes what it is asked to do, and answers as the test has it.
struct Phone : engine::Device, engine::OutsideLogin, engine::GamesService {
    Phone() { replace(this); }
    ~Phone() override { replace(nullptr); }

    std::string done;                              // "open=https://… report=a1 "
    std::string taken() { return std::exchange(done, ""); }
    bool openAddress(const String& address) override { return note("open", address); }

    Callback<engine::OutsideUser> login;           // who waits for an answer
    Callback<bool> covered;
    OutsideLogin* outsideLogin(engine::OutsideService) override { return this; }
    void logIn(const Callback<engine::OutsideUser>& answered, const Callback<bool>& covers) override {
        login = answered;
        covered = covers;
    }

    Callback<Array<engine::Achievement>> achievements;
    bool isIn = false;
    GamesService* games() override { return this; }
    void activate() override { note("activate", ""); }
    void logIn(const Callback<bool>& answered) override { answered(isIn = true); }
    bool isLoggedIn() const override { return isIn; }
    void logOut() override { isIn = false; }
    void load(const Callback<Array<engine::Achievement>>& answered) override { achievements = answered; }
    void report(const String& id, double) override { note("report", id); }
    void show() override { note("show", ""); }

private:
    bool note(std::string what, const String& with) {
        done += what + "=" + std::string(with) + " ";
        return true;
    }
};
