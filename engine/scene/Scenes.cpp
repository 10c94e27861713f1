/*
 * Knows the scenes by name, whether built in code or read from a source, and replaces the current
 * one on request. Requests wait in a queue with the frame they are due in; BringRequested takes
 * out the due ones, loads the last and ends the tasks of all of them. LoadNow clears the stage,
 * builds the new tree below a holder off stage and then hands over its roots. All this state sits
 * in one global Programme.
 */
#include "engine/scene/Scenes.h"

#include <map>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Stage.h"

namespace Orvane::Scenes {
namespace {

struct Request {
    std::string Name;
    std::int64_t DueInFrame;
    TaskSource<> Done;
};

struct Programme {
    std::unique_ptr<ISceneSource> Source;
    std::map<std::string, std::function<void(SceneObject&)>> Defined;
    std::vector<Request> Requests;
    std::string ActiveName;
    bool IsLoaded = false;
    Event<const std::string&> Loaded;
};

bool CheckExists(const std::string& name) {
    if (Exists(name)) return true;
    Log::Error("There is no scene '" + name + "'.");
    return false;
}

Task<> RequestScene(const std::string& name, int framesToWait) {
    if (!CheckExists(name)) return {};
    std::vector<Request>& requests = Global<Programme>().Requests;
    // In frame 100, Load makes a request due in 100 and LoadAsync one due in 101.
    requests.push_back({name, Clock::FrameNumber() + framesToWait});
    return requests.back().Done.GetTask();
}

SceneObject* FindFrom(SceneObject& object, std::string_view path, Include include, bool atAnyDepth) {
    // Nothing below an inactive object can be active, so the whole branch is left out.
    if (!object.IsActive() && include == Include::Active) return nullptr;

    const std::size_t slash = path.find('/');
    const bool matches = object.Name() == path.substr(0, slash);
    if (matches && slash == path.npos) return &object;
    for (int index = 0; index < object.ChildCount(); ++index) {
        SceneObject* found = matches ? FindFrom(object.Child(index), path.substr(slash + 1), include, false) : nullptr;
        // A match above may lead nowhere, so the full path is tried again further down: for "A/B"
        // in A/A/B, the outer A has no child B, but the inner A has.
        if (!found && atAnyDepth) found = FindFrom(object.Child(index), path, include, true);
        if (found) return found;
    }
    return nullptr;
}

}  // namespace

void SetSource(std::unique_ptr<ISceneSource> source) {
    Global<Programme>().Source = std::move(source);
}

void Define(std::string name, std::function<void(SceneObject&)> build) {
    Global<Programme>().Defined[std::move(name)] = std::move(build);
}

bool Exists(const std::string& name) {
    const Programme& programme = Global<Programme>();
    return programme.Defined.contains(name) || (programme.Source && programme.Source->Has(name));
}

void Load(const std::string& name) {
    RequestScene(name, 0);
}

Task<> LoadAsync(const std::string& name) {
    return RequestScene(name, 1);
}

bool LoadNow(const std::string& name) {
    if (!CheckExists(name)) return false;

    Programme& programme = Global<Programme>();
    // Cleared first, so that the closing callbacks of the old objects already read false.
    // ActiveName still gives the old name to them.
    programme.IsLoaded = false;
    TheStage().ClearScene();

    const std::unique_ptr<SceneObject> holder = SceneObject::CreateOffStage(name);
    programme.ActiveName = holder->Name();
    Guarded([&] {
        const auto defined = programme.Defined.find(holder->Name());
        defined != programme.Defined.end() ? defined->second(*holder) : programme.Source->Read(holder->Name(), *holder);
    });
    TheStage().AddRoots(*holder);

    programme.IsLoaded = true;
    // Raised after the new objects have been added and the flag set, so listeners find the scene
    // complete.
    Guarded([&] { programme.Loaded.Raise(holder->Name()); });
    return true;
}

void BringRequested() {
    std::vector<Request> due;
    // Due requests leave the queue before the load, because callbacks may request another scene
    // meanwhile. That one waits for the next call.
    std::erase_if(Global<Programme>().Requests, [&](const Request& request) {
        if (request.DueInFrame > Clock::FrameNumber()) return false;
        due.push_back(request);
        return true;
    });
    if (due.empty()) return;

    LoadNow(due.back().Name);
    // Requests that were passed over end as well, or whoever awaits them would wait forever.
    for (const Request& request : due) request.Done.Succeed();
}

const std::string& ActiveName() {
    return Global<Programme>().ActiveName;
}

bool IsLoaded() {
    return Global<Programme>().IsLoaded;
}

Event<const std::string&>& OnLoaded() {
    return Global<Programme>().Loaded;
}

std::vector<SceneObject*> Roots() {
    return TheStage().SceneRoots();
}

std::vector<SceneObject*> AllRoots() {
    return TheStage().AllRoots();
}

SceneObject* FindObject(std::string_view path, Include include) {
    const bool isRooted = path.starts_with('/');
    for (SceneObject* root : AllRoots())
        if (SceneObject* found = FindFrom(*root, path.substr(isRooted), include, !isRooted)) return found;
    return nullptr;
}

}  // namespace Orvane::Scenes
