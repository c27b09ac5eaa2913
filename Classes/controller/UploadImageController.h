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
    /** The shell has the player take or choose a photo. */
    void onUploadImage(int source);

private:
    void getHeadImgBack(RefObject* path);

    int m_uploadImageFlag = 0;
};
