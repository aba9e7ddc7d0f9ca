// What the keyboard does in every edition: Shift and S save the log as a page.
#pragma once
#include "runtime/core/Object.h"

class Stage;
struct Key;

class KeyboardController : public Object {
public:
    explicit KeyboardController(Stage* stage);

private:
    void onKey(const Key& key);
};
