#pragma once

#include "engine/base/RefObject.h"

/** The player's own head picture. */
class UploadImageController : public RefObject
{
public:
    static UploadImageController* shared();
    static void purge();
    /** Not 0 when players may have pictures of their own. */
    virtual int getUploadImageFlag() { return m_uploadImageFlag; }
    virtual void setUploadImageFlag(int flag) { m_uploadImageFlag = flag; }
    void onUploadImage(int source);

private:
    int m_uploadImageFlag = 0;
};
