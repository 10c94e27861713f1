#pragma once

// One step of a tutorial. It is prepared, activated after its delay, calls back when the player is through with it, and
// is disposed; after that it can be prepared anew. What it shows lives below the tutorial's canvas.

#include <functional>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/progress/tutorial/TutorialData.h"

namespace Orvane {
class Picture;
class Template;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Tutorial {

class TutorialCanvas;
class TutorialMono;
class TutorialScreen;

struct ITutorialActiveScreenProvider {
    virtual ~ITutorialActiveScreenProvider() = default;
    /// The one that was shown last; null when there is none.
    virtual TutorialScreen* GetActiveScreen() const = 0;
};

struct ITutorialCanvasProvider {
    virtual ~ITutorialCanvasProvider() = default;
    /// Null unless a tutorial runs.
    virtual TutorialCanvas* GetCanvas() const = 0;
};

/// The providers outlive the step.
struct TutorialStepContext {
    const ITutorialActiveScreenProvider& Screens;
    const ITutorialCanvasProvider& Canvases;
    std::function<void()> OnCompleted;
    std::function<void()> OnStuck;  // the player cannot do what the step asks
};

class TutorialStep : public Referable {
public:
    virtual ~TutorialStep() = default;

    /// False, with a line in the log, on another screen than its own or when something that it needs is missing.
    [[nodiscard]] virtual bool TryPrepare() = 0;
    /// Only when it is prepared, and there is a canvas.
    virtual void Activate() = 0;
    /// Takes back all that it has done. Harmless at any time.
    virtual void Dispose();

    float GetDelay() const { return _commonData.ActivationDelay; }
    bool MarksTutorialAsCompleted() const { return _commonData.MarksTutorialAsCompleted; }

protected:
    TutorialStep(const TutorialStepData& data, TutorialStepContext context)
        : _context(std::move(context)), _commonData(data) {}

    /// Logs `errorIfEmpty` for an empty path. Null when there is no such template.
    static const Template* LoadTemplate(const std::string& path, std::string_view errorIfEmpty);

    bool IsActiveScreenValid() const;
    TutorialScreen* GetActiveScreen() const { return _context.Screens.GetActiveScreen(); }
    TutorialCanvas* GetCanvas() const { return _context.Canvases.GetCanvas(); }

    /// Puts a copy on the canvas, and begins the flashing. Routines of what it returns end with the step.
    TutorialMono& Show(const Template& content);
    /// In game time, since `Show`.
    bool HasShownFor(float seconds) const;
    void Complete() const { _context.OnCompleted(); }
    void GiveUp() const { _context.OnStuck(); }

private:
    Routine DoFlashScreenElements();
    void SetFlashAmount(float amount) const;

    TutorialStepContext _context;
    const TutorialStepData& _commonData;
    Ref<SceneObject> _instance;
    double _activationTime = 0;
    std::vector<Ref<Picture>> _flashedPictures;
};

}  // namespace Veskar::Mirel::Game::Tutorial
