#pragma once

#include <string>

namespace engine {

// The calls that led to the end of a stack, the last one first, each with its line in our sources:
//   src/features/shop/ShopDialog.cpp:81  game::ShopDialog::OnBuy
// The first time in a process it takes a moment: all debug information is looked through.
std::string DescribeStack(void* const* frames, int count);

// Of here.
std::string CurrentStack();

}  // namespace engine
