#pragma once

class MatchVO;

/// Sets what follows from the backend's record of a match: to what each half, segment, move and event
/// belongs, and when it is played.
///
/// While a highlight is told the match stands still. What is left of a segment's time is spread evenly over
/// its play.
void linkMatchElements(MatchVO& match);
