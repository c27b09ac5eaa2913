#pragma once

#include <map>
#include <string>

/**
 * How many objects of each class with virtual functions live on the heap, by the class's name. Found by the
 * sanitizer's allocator, and so empty in a build without it.
 */
std::map<std::string, int> countLivingObjects();
