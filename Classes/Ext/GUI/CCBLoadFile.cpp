#include "Ext/GUI/CCBLoadFile.h"

#include "engine/base/Log.h"

Node* CCBLoadFile(const char* /*name*/, Node* /*parent*/, RefObject* /*owner*/, bool /*batch*/)
{
    PENDING();
    return nullptr;
}

void setButtonTitle(Button* /*button*/, const char* /*text*/, float /*scaleX*/, float /*scaleY*/,
                    bool /*scale*/)
{
    PENDING();
}
