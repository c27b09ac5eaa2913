#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>

class ValueDict;

/** The links that bring players into the game. */
class BranchController : public RefObject
{
public:
    static BranchController* getInstance();
    void addToBranchData(const std::string& key, const std::string& value);
    void addToBranchData(ValueDict* data);
    /** Does what the stored value of the key asks for. */
    void excute(const std::string& key);

    std::map<std::string, std::string> branchData;
};
