// The interface of views that update their layout when the stage is resized.
#pragma once

class IResizable {
public:
    virtual ~IResizable() = default;
    virtual void resize() = 0;
};
