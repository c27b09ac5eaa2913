/*
 * Creates the page through its `init`; the guide lookup gives null for every name.
 */
#include "view/popup/StoreBagView.h"

#include "engine/base/Log.h"

StoreBagView* StoreBagView::create()
{
    return createWith<StoreBagView>(&StoreBagView::init);
}

Node* StoreBagView::getGuideNode(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}
