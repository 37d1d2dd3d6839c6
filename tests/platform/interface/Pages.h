// For tests of elements that are created in code, on a screen of 1280 by 720 pixels, where a layout unit is two thirds of a
// pixel.
#pragma once
#include "GameTest.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"

class Pages : public GameTest {
protected:
    static constexpr float Unit = 2.0f / 3;
    Ref<Rectangle> Root;
    void SetUp() override {
        GameTest::SetUp();
        Root = SceneObject::Create("Page")->Add<Rectangle>();
    }
    Ref<Rectangle> Element(const char* name, Vec2 size, Vec2 place = Vec2(0), Ref<Rectangle> above = {}) {
        const auto element = SceneObject::Create(name, &(above ? above : Root)->Object())->Add<Rectangle>();
        element->Size = size;
        element->Place = place;
        return element;
    }
    template <class T> Ref<T> Widget(const char* name, Vec2 size, Vec2 place = Vec2(0), Ref<Rectangle> above = {}) {
        return Element(name, size, place, above)->Object().Add<T>();
    }
    static Vec2 CentreOf(const Behaviour& widget) {
        const Rect area = widget.Object().Get<Rectangle>()->ScreenArea();
        return {area.X + area.Width / 2, area.Y + area.Height / 2};
    }
    void SendFingerEvent(TouchEvent::Phase phase, Vec2 pixel, int finger = 0) {
        QueueTouch({phase, finger, pixel});
        AdvanceFrames(1);
    }
    void Press(Vec2 pixel, int finger = 0) { SendFingerEvent(TouchEvent::Phase::Pressed, pixel, finger); }
    void Move(Vec2 pixel, int finger = 0) { SendFingerEvent(TouchEvent::Phase::Moved, pixel, finger); }
    void Release(Vec2 pixel, int finger = 0) { SendFingerEvent(TouchEvent::Phase::Released, pixel, finger); }
    void Tap(const Behaviour& widget) {
        Press(CentreOf(widget));
        Release(CentreOf(widget));
    }
};
