#include "view/popup/items/UseToolView.h"

#include "engine/base/Log.h"

UseToolView* UseToolView::create(const std::string& /*mode*/, ValueDict* /*params*/,
                                 const std::string& /*title*/)
{
    PENDING();
    return nullptr;
}
