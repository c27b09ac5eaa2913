#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;
class ZVHttpClient;
class ZVHttpResponse;

/** The player's own head picture: the shell has it taken, the web gateway stores it, the server counts it. */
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
    void send(const std::string& file);
    void onHttpRequestCompleted(ZVHttpClient* client, ZVHttpResponse* response);
    static bool parseResponseData(const std::string& text);
    static void onLoadHeadCmd();
    static void onLoadHeadImgFail();

    int m_uploadImageFlag = 0;
};
