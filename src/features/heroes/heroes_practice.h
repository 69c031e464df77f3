#pragma once
#include <cstdint>

class PracticeLink;

// A taoist's, with so much of his strength: it follows and fights until it falls or the next one comes.
void SummonServant(PracticeLink& link, int32_t percent);
