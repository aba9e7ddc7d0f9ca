// Whatever lays itself out anew when the stage has another size.
#pragma once

class IResizable {
public:
    virtual ~IResizable() = default;
    virtual void resize() = 0;
};
