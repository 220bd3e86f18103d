#include "framework/ab/ProxyManager.h"

#include "engine/Node.h"
#include "framework/ab/Loader.h"
#include "framework/ab/Manager.h"

#include <set>

namespace RORUR::Ab {

// A picture of the bank, with all who have asked for it.
struct ProxyManager::Wrap : Object {
    Ref<engine::Texture> obj;
    std::vector<Handle<LoadProxy>> proxies;  // the newest first: in this order they get the picture
    bool isRunning = false;

    void remove(LoadProxy* proxy) {
        std::erase_if(proxies, [&](auto& one) { return !one || one == proxy; });
    }
    void complete() {
        for (auto& proxy : std::vector(proxies))  // a copy, since a proxy may ask for its next picture at once
            if (proxy) proxy->onLoaded(obj, proxy.get());
    }
};

namespace {

Map<String, Ref<Object>> bank;  // a Wrap for each file, kept as an Object, since only ProxyManager may name that class
Handle<Loader> loader;
Array<Ref<Data>> unloadList(0);  // one for each load that the bank has made, the oldest first

}  // namespace

void ProxyManager::OnSingletonAwake() {
    loader = Loader::Create(&node(), downloadTimeout, downloadRetryNum, downloadParallelNum);

    // The callbacks of the bank may be set later than now, so the loader's look them up when they are called.
    loader->onFinished = [] { onFinished(); };
    loader->onError = [](String address, Ref<Data> data, Exception error) {
        loader->Retry();  // after an error, the loader stands still until it is told to go on
        onError(address, data, error);
    };
    loader->onFailedWrite = [](String path, Ref<Data> data, Exception error) {
        loader->Exit();
        onFailedWrite(path, data, error);
    };
}

void ProxyManager::OnSingletonDestroy() {
    Manager::Unload(unloadList);
    unloadList.clear();
    bank.clear();
}

Routine ProxyManager::LoadWait(String file, Handle<LoadProxy> proxy) {
    while (proxy && !proxy->node().activeInHierarchy()) co_await nextFrame();
    if (proxy) Load(file, proxy.get());
}

void ProxyManager::Load(const String& file, LoadProxy* proxy) {
    if (!proxy->node().activeInHierarchy()) {
        Instance()->StartRoutine(LoadWait(file, proxy));
        return;
    }

    // A proxy waits for one picture only.
    for (auto& [name, other] : bank) static_cast<Wrap*>(other.get())->remove(proxy);
    Ref<Object>& slot = bank[file];
    if (!slot) slot = New<Wrap>();
    Ref<Wrap> wrap = slot.as<Wrap>();
    wrap->proxies.insert(wrap->proxies.begin(), proxy);

    if (wrap->obj) return proxy->onLoaded(wrap->obj, proxy);
    if (!wrap->isRunning) LoadAsync(wrap, Manager::GetData(file));
    if (purgePolicy && purgePolicy()) Purge(false);
}

void ProxyManager::LoadAsync(const Ref<Wrap>& wrap, const Ref<Data>& data) {
    ProxyManager& self = *Instance();
    int limit = std::max(self.unloadExecDataNum, self.unloadDataNum);  // never unloads more than there are
    if (unloadList.size() >= limit) {
        Manager::Unload(Array<Ref<Data>>(unloadList.begin(), unloadList.begin() + self.unloadDataNum));
        unloadList.removeAt(0, self.unloadDataNum);
    }

    wrap->isRunning = true;
    auto take = [wrap](Ref<Data> loaded) {
        wrap->isRunning = false;
        if (!loaded || !loaded->IsLoaded()) return;
        unloadList.add(loaded);
        wrap->obj = Manager::LoadAsset<engine::Texture>(loaded);
        wrap->complete();
    };
    loader->Request(data, unbound(take));
}

void ProxyManager::Purge(bool force) {
    for (auto& [name, slot] : bank) {
        auto* wrap = static_cast<Wrap*>(slot.get());
        wrap->remove(nullptr);  // takes out the proxies that have been destroyed
        if (!wrap->obj || (!force && !wrap->proxies.empty())) continue;

        // A bundle keeps its pictures while it is loaded, so that forgetting one here would free nothing.
        Ref<Data> data = Manager::GetData(name);
        bool isUnloaded = data && data->refcount < 1;
        if (isUnloaded) bank.remove(name);  // which a Map allows while it is walked
    }
}

void ProxyManager::ClearLoadedCallback() {
    for (auto& [name, slot] : bank)
        for (auto& proxy : static_cast<Wrap*>(slot.get())->proxies)
            if (proxy) proxy->onLoaded = nullptr;
}

DownloadInfo GetDownloadInfo(const Array<Ref<Data>>& all) {
    DownloadInfo info{0, Array<Ref<Data>>(0), Array<Ref<Data>>(0)};
    std::set<const Data*> seen;

    // Adds the entry if it has to be downloaded, and tells whether it was added. Several may need the same one, which counts once.
    auto addIfMissing = [&](const Ref<Data>& data) {
        if (!seen.insert(data.get()).second) return false;
        Manager::CheckState(data);
        if (!data->IsNeedDownload()) return false;
        info.totalDatas.add(data);
        info.totalSize += data->size;
        return true;
    };

    for (auto& data : all) {
        if (!data) continue;
        bool isIncomplete = addIfMissing(data);
        for (auto& needed : Manager::GetDependencyData(data))
            if (addIfMissing(needed)) isIncomplete = true;
        if (isIncomplete) info.datas.add(data);
    }

    return info;
}

int64_t GetDownloadedFileSize(const Array<Ref<Data>>& all) {
    int64_t sum = 0;
    for (auto& data : all) sum += data->DownloadedSize();
    return sum;
}

}  // namespace RORUR::Ab
