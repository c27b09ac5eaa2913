#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueDict.h"

/** A sheet whose list was read and whose texture is being decoded. */
class ImageLoadAsync : public RefObject
{
public:
    virtual ObjectCallback* getSuccessCallback() const { return m_successCallback; }
    virtual void setSuccessCallback(ObjectCallback* callback) { m_successCallback = callback; }
    virtual const std::string& getPlistPath() const { return m_plistPath; }
    virtual void setPlistPath(const std::string& path) { m_plistPath = path; }
    virtual ValueDict* getDic() const { return m_dic; }
    virtual void setDic(ValueDict* list) { m_dic = list; }

    /** Adds the frames and calls back; with null, the texture could not be loaded. */
    void addImageCallback(RefObject* texture);

private:
    CCSafeObject<ObjectCallback> m_successCallback;
    std::string m_plistPath;
    CCSafeObject<ValueDict> m_dic;
};
