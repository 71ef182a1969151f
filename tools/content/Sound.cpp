/*
 * Turns a text score into the bytes of a WAV file. The text becomes a list of notes with times in
 * seconds; each note gets a fresh voice from its instrument, which is asked for one sample after
 * another and mixed into a shared buffer. At the end the loudest sample sets the scale for the
 * whole. Voices with filters or running phases remember their last sample, so they must be called
 * once per sample, in order of time.
 */
#include "Sound.h"

#include <QMap>
#include <QRegularExpression>
#include <QtEndian>

#include <cmath>
#include <functional>
#include <numbers>
#include <random>
#include <stdexcept>
#include <vector>

namespace {

// Samples in a second. The filters and the running phases count on one call per sample at this
// rate.
constexpr int RATE = 44'100;

// The noise of all voices comes from this one sequence. A new note that draws from it therefore
// changes the noise in the notes mixed after it, though the result stays the same from run to run.
std::mt19937& random()
{
    static std::mt19937 generator(1); // every build makes the same sounds
    return generator;
}

// The generator gives 32 bits, so the quotient lies from 0 to just under 2 and the result from -1
// to just under 1.
double noise() { return random()() / double(1u << 31) - 1; }
double wave(double frequency, double time) { return std::sin(2 * std::numbers::pi * frequency * time); }
// Halves with each half-life: after 0.22 seconds with a half-life of 0.11, a quarter is left.
double fade(double time, double halfLife) { return std::exp2(-time / halfLife); }
/// Up at the start, down at the end, so that nothing clicks.
double swell(double time, double length, double rise, double fall)
{
    // The lower of the two ramps counts, held between 0 and 1. With a rise of 0.02, the time 0.01
    // gives 0.5; past the length the second ramp is negative and the result 0.
    return std::clamp(std::min(time / rise, (length - time) / fall), 0.0, 1.0);
}

/// Lets pass what lies around a frequency.
class Band {
public:
    // The damping is the width as a share of the frequency: 350 around 700 gives 0.5. A smaller
    // share makes a narrower band that rings longer.
    Band(double frequency, double width)
        : m_turn(2 * std::sin(std::numbers::pi * frequency / RATE))
        , m_damping(width / frequency)
    {
    }

    double operator()(double sample)
    {
        // The band part uses the low part just updated. The two feed each other from sample to
        // sample, so swapping these lines would make another filter.
        m_low += m_turn * m_band;
        m_band += m_turn * (sample - m_low - m_damping * m_band);
        return m_band;
    }

private:
    double m_turn;
    double m_damping;
    double m_low = 0;
    double m_band = 0;
};

/// One note: its sample at a time after its start.
using Voice = std::function<double(double time)>;

/// Voices around a pitch that shout "ah" whenever they like.
Voice crowd(double frequency, double length)
{
    // One voice in the crowd. It starts out zeroed, so its shout counts as over at time 0 and it
    // gets its values with the first sample.
    struct Fan {
        double step = 0; // of the voice's wave, each sample
        double phase = 0;
        double start = 0;
        double length = 0;
    };
    // The voices and filters are held by value and change with each call, so every note has a
    // crowd of its own.
    return [=, fans = std::vector<Fan>(40), first = Band(700, 350), second = Band(1'150, 500),
               throat = Band(900, 1'200)](double t) mutable {
        double sum = 0;
        for (Fan& fan : fans) {
            if (t >= fan.start + fan.length) {
                // Spreads the pitches by up to 0.6 octaves either way around 0.6 times the
                // frequency: for 440 Hz, from about 174 to 400 Hz.
                fan.step = 0.6 * frequency * std::exp2(0.6 * noise()) / RATE;
                // At the very start the shouts are set back by up to 0.8 seconds, so that they are
                // in different stages and don't swell together. Later shouts begin at the current
                // time.
                fan.start = t - (t == 0 ? 0.4 * (1 + noise()) : 0);
                fan.length = 0.9 + 0.5 * noise();
            }
            fan.phase += fan.step;
            fan.phase -= std::floor(fan.phase);
            const double part = (t - fan.start) / fan.length;
            // The phase less 0.5 is a sawtooth wave. The other two factors form a hump that is 0
            // at both ends of the shout and 0.25 in its middle.
            sum += (fan.phase - 0.5) * part * (1 - part);
        }
        const double air = 0.3 * noise();
        // The 0.8 added to the length is the crowd's ringing in the table below; the two belong
        // together, or the end is cut off or followed by silence.
        return swell(t, length + 0.8, 0.8, 0.8) * throat(first(sum + air) + 0.6 * second(sum + air));
    };
}

struct Instrument {
    double ringing; // seconds for which a note sounds on after its end
    // Called once for each note, so that filters and phases aren't shared between notes.
    Voice (*play)(double frequency, double length);
};

// Notes keep pointers to these entries, so the map must stay unchanged. The struck instruments
// ignore the note's length and die away by themselves; the held ones last for the length plus a
// tail, and their ringing must be no shorter than that tail, or the note ends with a click.
const QMap<QString, Instrument> instruments {
    { "marimba",
        { 1.2,
            [](double f, double) -> Voice {
                return [f](double t) {
                    const double body
                        = wave(f, t) * fade(t, 0.11) + 0.35 * wave(3.93 * f, t) * fade(t, 0.025);
                    // With 9 as the length and 1 as the fall, only the rise has an effect in the
                    // first 8 seconds; the fades shape the rest.
                    return swell(t, 9, 0.002, 1) * body;
                };
            } } },
    { "bell",
        { 2,
            [](double f, double) -> Voice {
                return [f](double t) {
                    const double body = wave(f, t) * fade(t, 0.22) + 0.4 * wave(2.756 * f, t) * fade(t, 0.1)
                        + 0.2 * wave(5.404 * f, t) * fade(t, 0.04);
                    return swell(t, 9, 0.002, 1) * body;
                };
            } } },
    { "bass",
        { 0.1,
            [](double f, double length) -> Voice {
                return [f, length](double t) {
                    const double body = wave(f, t) + 0.35 * wave(2 * f, t) + 0.12 * wave(3 * f, t);
                    return swell(t, length + 0.08, 0.01, 0.08) * body * fade(t, 0.35);
                };
            } } },
    { "brass",
        { 0.12,
            [](double f, double length) -> Voice {
                return [f, length](double t) {
                    // Time itself wavers by a ten-thousandth of a second, 5.5 times a second,
                    // which bends the pitch by about 0.35 percent either way.
                    const double turns = f * (t + 0.0001 * wave(5.5, t)); // a slight vibrato
                    double body = 0;
                    // Overtone n has 1/n of the loudness and reaches it after 0.012 * n seconds:
                    // the first after 0.012, the seventh after 0.084.
                    for (int n = 1; n <= 7; ++n) // the higher ones come in later
                        body += wave(n, turns) / n * std::min(1.0, t / (0.012 * n));
                    return 0.6 * swell(t, length + 0.1, 0.02, 0.1) * body;
                };
            } } },
    { "pad",
        { 0.5,
            [](double f, double length) -> Voice {
                return [f, length](double t) {
                    // Two waves slightly apart beat against each other: around 440 Hz they differ
                    // by 2.64 Hz, so the sound swells 2.64 times a second.
                    const double body = wave(f * 1.003, t) + wave(f * 0.997, t) + 0.3 * wave(2 * f, t);
                    return 0.4 * swell(t, length + 0.5, 0.25, 0.5) * body;
                };
            } } },
    { "drum",
        { 0.4,
            [](double f, double) -> Voice {
                return [f](double t) {
                    // The shifted time runs faster at first, so the pitch begins at about 1.7
                    // times the frequency and quickly falls to it.
                    return wave(f, t + 0.02 * (1 - fade(t, 0.02))) * fade(t, 0.07) * swell(t, 9, 0.001, 1);
                };
            } } },
    { "shaker",
        { 0.1,
            [](double f, double) -> Voice {
                return [band = Band(f, f / 2)](double t) mutable {
                    return band(noise()) * fade(t, 0.015) * swell(t, 9, 0.004, 1);
                };
            } } },
    { "clap", // many hands, never quite together
        { 0.3,
            [](double f, double) -> Voice {
                std::vector<double> hands(12);
                // Each hand claps once, between 0.002 and 0.038 seconds after the note's start.
                // The times are drawn when the voice is made, before its first sample.
                for (double& hand : hands)
                    hand = 0.02 + 0.018 * noise();
                return [hands, band = Band(f, f)](double t) mutable {
                    double loudness = 0;
                    for (const double hand : hands)
                        loudness += t < hand ? 0 : fade(t - hand, 0.008);
                    return band(noise()) * loudness / 3;
                };
            } } },
    { "whistle", // the pea inside makes it trill
        { 0.06,
            [](double f, double length) -> Voice {
                return [f, length, phase = 0.0, band = Band(f, f / 8)](double t) mutable {
                    const double trill = wave(31, t);
                    // The pitch changes all the time, so the phase is summed up sample by sample.
                    // Multiplying the changing frequency by the time would make the wave jump.
                    phase += f * (1 + 0.025 * trill) / RATE;
                    const double body = wave(phase, 1) + 0.25 * wave(2 * phase, 1) + 0.5 * band(noise());
                    return swell(t, length + 0.05, 0.015, 0.05) * (0.7 + 0.3 * trill) * body;
                };
            } } },
    { "crowd", { 0.8, crowd } },
};

[[noreturn]] void fail(const QString& problem) { throw std::runtime_error(problem.toStdString()); }

double positive(const QString& text)
{
    const double number = text.toDouble();
    // Text that isn't a number reads as 0 and fails here too; written this way round, the test
    // also rejects NaN.
    if (!(number > 0))
        fail(QString("\"%1\" is no number above 0").arg(text));
    return number;
}

/// "A4" is 440 Hz; "C#5" and "Bb3" work too.
double frequencyOf(const QString& note)
{
    static const QRegularExpression form("^([A-G])([#b]?)([0-9])$");
    const auto match = form.match(note);
    if (!match.hasMatch())
        fail(QString("\"%1\" is no note").arg(note));
    static const QMap<QString, int> steps { { "C", -9 }, { "D", -7 }, { "E", -5 }, { "F", -4 }, { "G", -2 },
        { "A", 0 }, { "B", 2 } };
    const QString sign = match.captured(2);
    // Steps count in semitones from the A of the same octave, and octaves begin at C. "C#5" is -9
    // + 1 = -8 steps and one octave up: 440 * 2^(1/3), about 554 Hz.
    const int step = steps[match.captured(1)] + (sign == "#" ? 1 : sign == "b" ? -1 : 0);
    return 440 * std::exp2(step / 12.0 + match.captured(3).toInt() - 4);
}

struct Note {
    const Instrument* instrument;
    double frequency;
    // Only relative to the other notes, since the mix is scaled as a whole at the end.
    double loudness;
    double start; // in seconds
    double length;
};

struct Score {
    std::vector<Note> notes;
    // Seconds for each word of a line; a change applies to the lines after it.
    double step = 0.1;
    // The peak of the finished sound as a share of full scale, wherever it stands in the score.
    double loudness = 0.7;
    bool loops = false;
    double length = 0; // in seconds, of all its parts

    /// A line of an instrument in the part that begins at `length`; answers the line's length.
    double addLine(QStringList words)
    {
        // "bell*0.5" is a bell at half the loudness.
        const QStringList head = words.takeFirst().split('*');
        const auto instrument = instruments.find(head[0]);
        if (instrument == instruments.end())
            fail(QString("there is no instrument \"%1\"").arg(head[0]));
        const double share = head.size() > 1 ? positive(head[1]) : 1;
        size_t held = 0; // how many of the last notes a "-" makes longer
        for (qsizetype i = 0; i < words.size(); ++i) {
            if (words[i] == "-") {
                // The notes of the last word are at the end of the list: after "C4+E4" two are
                // held, and a "-" makes both a step longer. After a "." nothing is held, so a "-"
                // there is just a longer rest.
                for (size_t n = notes.size() - held; n < notes.size(); ++n)
                    notes[n].length += step;
                continue;
            }
            held = 0;
            if (words[i] == ".")
                continue;
            for (const QString& note : words[i].split('+')) {
                // Rests and "-" count as words too, so the index gives the time: with a step of
                // 0.1 in a part that begins at 2, the fourth word starts at 2.3.
                notes.push_back({ &*instrument, frequencyOf(note), share, length + i * step, step });
                ++held;
            }
        }
        return words.size() * step;
    }
};

Score read(const QString& text)
{
    Score score;
    double part = 0;
    // The added line breaks make sure of an empty line at the end, which closes the last part.
    for (const QString& line : (text + "\n\n").split('\n')) {
        // Skipped before the test for empty lines, so a comment doesn't end a part.
        if (line.startsWith('#'))
            continue;
        QStringList words = line.simplified().split(' ', Qt::SkipEmptyParts);
        words.removeAll("|");
        // Lines of one part sound together, and the longest sets its length. An empty line moves
        // on to the next part and resets the length, so several in a row add nothing more.
        if (words.isEmpty())
            score.length += std::exchange(part, 0);
        else if (words[0] == "step")
            score.step = positive(words.value(1));
        else if (words[0] == "loudness")
            score.loudness = positive(words.value(1));
        else if (words[0] == "loop")
            score.loops = true;
        else
            part = std::max(part, score.addLine(words));
    }
    // Also met by a score of rests alone.
    if (score.notes.empty())
        fail("the score has no notes");
    return score;
}

/// One channel of 16 bits.
QByteArray wavFile(const std::vector<double>& samples, double factor)
{
    QByteArray file;
    // The type of the number decides how many bytes are written, so the casts below are part of
    // the format.
    const auto add = [&](auto number) {
        number = qToLittleEndian(number);
        file.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    const auto size = quint32(2 * samples.size());
    file += "RIFF";
    // The size counts what follows this field: 36 more bytes of header and the samples.
    add(quint32(36 + size));
    file += "WAVEfmt ";
    add(quint32(16));
    add(quint16(1));
    add(quint16(1));
    add(quint32(RATE));
    add(quint32(2 * RATE));
    add(quint16(2));
    add(quint16(16));
    file += "data";
    add(size);
    // Full scale is 32767; with a loudness of 0.7 the loudest sample becomes 22937.
    for (const double sample : samples)
        add(qint16(std::lround(sample * factor * 32'767)));
    return file;
}

} // namespace

QByteArray playScore(const QString& text)
{
    const Score score = read(text);
    double end = score.length;
    // Without a loop the sound is made longer, so that the last notes can ring out. A loop keeps
    // the exact length of its parts, so that it repeats in time.
    if (!score.loops)
        for (const Note& note : score.notes)
            end = std::max(end, note.start + note.length + note.instrument->ringing);
    std::vector<double> samples(size_t(end * RATE));
    for (const Note& note : score.notes) {
        const Voice voice = note.instrument->play(note.frequency, note.length);
        const auto start = size_t(note.start * RATE);
        const auto count = size_t((note.length + note.instrument->ringing) * RATE);
        for (size_t i = 0; i < count; ++i) // in a loop, what rings on is heard at its start
            samples[(start + i) % samples.size()] += note.loudness * voice(double(i) / RATE);
    }
    // Starts just above 0, so that silence doesn't lead to a division by zero.
    double peak = 1e-9;
    for (const double sample : samples)
        peak = std::max(peak, std::abs(sample));
    return wavFile(samples, score.loudness / peak);
}
