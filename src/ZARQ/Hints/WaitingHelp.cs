using System.Collections.Generic;
using Engine;
using Engine.Device;
using Engine.Objects;

namespace ZARQ.Hints;

/// <summary>
/// Helps whoever doesn't know what to touch: after some seconds it is said, then said in other words, then a hand shows it.
/// Then all is quiet: help that goes on and on helps nobody. A touch of any kind sends it away until the next long wait.
/// </summary>
public sealed class WaitingHelp : SceneComponent
{
    /// <summary>What is said, one line after the other.</summary>
    [Authored]
    private List<string> _lines = [];

    /// <summary>Taps where one should, as long as it is switched on.</summary>
    [Authored]
    private SceneObject _hand;

    /// <summary>Seconds without a touch or a word before each help.</summary>
    [Authored]
    private float _patience = 7;

    private float _waited;

    /// <summary>How often it has helped since the last touch.</summary>
    public int Helped { get; private set; }

    public bool IsShowing => _hand.ActiveSelf;

    protected override void OnEnabled() => Restart();

    // What it asks for is over with its screen.
    protected override void OnDisabled() => _lines.ForEach(VOController.CancelVO);

    protected override void OnFrame()
    {
        if (Input.Touches.Count > 0)
        {
            Restart();
        }
        else if (Helped <= _lines.Count && !VOController.IsPlaying && (_waited += Clock.UnscaledDelta) >= _patience)
        {
            _waited = 0;
            if (Helped < _lines.Count)
            {
                VOController.PlayOverPause(_lines[Helped]);
            }
            else
            {
                _hand.SetActive(true);
            }
            Helped++;
        }
    }

    private void Restart()
    {
        (_waited, Helped) = (0, 0);
        _hand.SetActive(false);
    }
}
