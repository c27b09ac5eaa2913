#include "Ext/GUI/CCLabelLocal.h"

#include "engine/base/Log.h"

CCLabelLocal* CCLabelLocal::create()
{
    PENDING();
    return createWith<CCLabelLocal>(&SystemLabel::init);
}

void CCLabelLocal::onNodeLoaded(Node* /*node*/, NodeLoader* /*loader*/)
{
    PENDING();
}
