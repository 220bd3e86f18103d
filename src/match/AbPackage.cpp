/*
 * Loads packages by name as one step of the loading bar, and unloads them. Names that are empty,
 * unknown or repeated are dropped first; the routine then waits until its count of open loads is
 * down to zero.
 */
#include "match/AbPackage.h"

#include "framework/ab/Manager.h"
#include "shell/LoadBar.h"

using RORUR::Ab::Manager;

Routine LoadAbPackage(String name) { return LoadAbPackages({name}); }

Routine LoadAbPackages(Array<String> names) {
    Array<Ref<RORUR::Ab::Data>> all(0);
    for (auto& name : names) {
        auto package = name.empty() ? nullptr : Manager::GetData(name);
        if (package && !all.contains(package)) all.add(package);
    }
    // With nothing left to load, the bar isn't given a step.
    if (all.empty()) co_return;
    LoadBar::ShowProgressNextStep();
    auto left = std::make_shared<int>(all.size());  // shared, since the routine may be ended before the last file comes
    Manager::Load(all, unbound([left] { --*left; }));
    co_await until([left] { return *left <= 0; });
}

void UnloadAbPackage(const String& name) {
    if (auto package = Manager::GetData(name)) Manager::Unload(package);
}
