#pragma once

class PracticeLink;

// A taoist's: it follows and fights until it falls or the next one comes.
void SummonServant(PracticeLink& link);
