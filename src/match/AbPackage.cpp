#include "match/AbPackage.h"

#include "framework/ab/Manager.h"
#include "shell/LoadBar.h"

using RORUR::Ab::Manager;

Routine LoadAbPackage(String name) {
    auto package = Manager::GetData(name);
    if (!package) co_return;
    LoadBar::ShowProgressNextStep();
    auto isThrough = std::make_shared<bool>(false);
    Manager::Load(package, unbound([isThrough] { *isThrough = true; }));
    co_await until([isThrough] { return *isThrough; });
}

void UnloadAbPackage(const String& name) {
    if (auto package = Manager::GetData(name)) Manager::Unload(package);
}
