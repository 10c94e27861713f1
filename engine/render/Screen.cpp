#include "engine/render/Screen.h"

#include "engine/base/Errors.h"
#include "engine/base/Global.h"

namespace Orvane::Screen {
namespace {

struct State {
    Vector2Int Size{720, 1280};
};

}  // namespace

Vector2Int Size() {
    return Global<State>().Size;
}

int Width() {
    return Size().x;
}

int Height() {
    return Size().y;
}

float Aspect() {
    return static_cast<float>(Width()) / Height();
}

void SetSize(Vector2Int size) {
    if (size.x < 1 || size.y < 1) throw ArgumentOutOfRangeError("size", "A screen has one pixel at least.");
    Global<State>().Size = size;
}

}  // namespace Orvane::Screen
