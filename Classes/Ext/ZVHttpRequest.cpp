/*
 * Stores whom to call, and with which method, once the answer comes.
 */
#include "Ext/ZVHttpRequest.h"

void ZVHttpRequest::setResponseCallback(RefObject* target, ZVHttpHandler handler)
{
    setTarget(target);
    m_handler = handler;
}
