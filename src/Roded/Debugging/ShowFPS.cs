/*
 * Turns the length of each frame into a rate and makes a text of the rates about every half second
 * of game time. OnFrame adds each rate to two sums, one for the current interval and one since the
 * start; when the interval ends it writes both means to the text, clears the first sum and calls
 * Show, which needs _showFPS to put it on screen.
 */
using System.Globalization;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;

namespace Roded.Debugging;

/// <summary>Shows a developer how many pictures a second the game draws, now and since the start.</summary>
public sealed class ShowFPS : SceneComponent
{
    private const float UpdateInterval = 0.5f;

    [Authored]
    private bool _showFPS;

    /// <summary>
    /// A sum of frame rates, not of seconds; divided by _frames it gives the mean.
    /// </summary>
    private float _accumulatedTime;
    private float _timeLeft;
    private float _totalAccumulated;
    private int _frames;
    private int _totalFrames;
    private string _outputText = "";
    private TextGraphic _label;

    /// <summary>The last reading.</summary>
    public string OutputText => _outputText;

    /// <summary>
    /// Without this the first measured frame would already end an interval.
    /// </summary>
    protected override void OnFirstFrame() => _timeLeft = UpdateInterval;

    protected override void OnFrame()
    {
        if (Clock.Delta <= 0)
        {
            // Game time stands still; there is nothing to measure by.
            return;
        }
        _timeLeft -= Clock.Delta;
        // Dividing by the scale's share gives real frames: at scale 0.5 a delta of 0.01 yields 50.
        var rate = Clock.Scale / Clock.Delta;
        _accumulatedTime += rate;
        _totalAccumulated += rate;
        _frames++;
        _totalFrames++;
        if (_timeLeft <= 0)
        {
            // _frames is at least 1 here, as it was just raised.
            _outputText = string.Format(CultureInfo.InvariantCulture, "{0:f2} fps {1:f2} avg fps",
                _accumulatedTime / _frames, _totalAccumulated / _totalFrames);
            _frames = 0;
            _accumulatedTime = 0;
            _timeLeft = UpdateInterval;
            Show();
        }
    }

    private void Show()
    {
        if (!_showFPS)
        {
            return;
        }
        // Made at the first reading, and again if the label was destroyed.
        if (!Alive(_label))
        {
            _label = DeveloperCanvas.Add<TextGraphic>(this, new Rect(0, 0.95f, 0.5f, 0.05f));
            _label.Alignment = TextAlignment.TopLeft;
            _label.FontSize = 18;
            _label.Look = new LetterLook { OutlineWidth = 0.1f };
            _label.IsTouchTarget = false;
        }
        _label.Text = _outputText;
    }
}
