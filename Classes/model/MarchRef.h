#pragma once

#include "model/MarchInfo.h"

#include <memory>

/**
 * A march for whoever outlives a frame. It answers with the world's record while there is one, and after that
 * with the record as it was when the reference was made. Cheap to copy.
 */
class MarchRef
{
public:
    MarchRef(const MarchInfo& march) : m_copy(std::make_shared<MarchInfo>(march)) {}

    MarchInfo& operator*() const;
    MarchInfo* operator->() const { return &**this; }
    bool isGone() const { return &**this == m_copy.get(); }

private:
    std::shared_ptr<MarchInfo> m_copy;
};
