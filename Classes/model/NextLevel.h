#pragma once

#include <string>

class FunBuildInfo;

/**
 * What ended work brings to a building of the city and to one of the valley alike: it is idle, with the
 * level, prices and `paras` of `next`. Its stars and `para1` to `para5` are left to the caller.
 */
void takeNextLevel(FunBuildInfo& building, const FunBuildInfo& next);
/** "Farm Lv2 is finished!" */
std::string finishedText(const FunBuildInfo& building, int level);
