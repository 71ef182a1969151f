#pragma once

#include <QStringList>

#include <functional>

// What the program can live with but its developers should hear of: an answer that couldn't be handled, a
// function that was given an object of another class.

/// Written to stderr, or given to whoever took its place.
void reportMistake(const QString& what);
void onMistake(const std::function<void(const QString&)>& take);
/// How many were reported so far.
int mistakeCount();

/// For tests that provoke mistakes: as long as it lives they are told to it alone, and don't count.
class ExpectedMistakes {
public:
    ExpectedMistakes();
    ~ExpectedMistakes();
    ExpectedMistakes(const ExpectedMistakes&) = delete;

    QStringList told;

private:
    ExpectedMistakes* m_before;
};
