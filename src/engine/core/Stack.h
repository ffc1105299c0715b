#pragma once

#include <string>

namespace engine {

// The calls that led to the end of a stack, the last one first, each with its line in our sources:
//   src/features/shop/ShopDialog.cpp:81  game::ShopDialog::OnBuy
// The first time in a process it takes a moment: all debug information is looked through.
std::string DescribeStack(void* const* frames, int count);
// From now on nobody waits for that: the first stack names its functions only, and the console gets its lines
// a moment later.
void ReadStacksInBackground();
// For a program that ends here, and has no later.
std::string DescribeLastStack(void* const* frames, int count);

// Of here.
std::string CurrentStack();

}  // namespace engine
