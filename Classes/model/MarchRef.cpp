/*
 * Looks the march up by uuid at every access, so two uses may reach different records.
 */
#include "model/MarchRef.h"

#include "controller/WorldController.h"

MarchInfo& MarchRef::operator*() const
{
    MarchInfo* march = WorldController::getInstance()->findMarch(m_copy->uuid);
    return march ? *march : *m_copy;
}
