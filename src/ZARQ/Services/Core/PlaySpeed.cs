namespace ZARQ.Services.Core;

/// <summary>Tells whether most of the play so far was slow, not just a busy moment. It is judged stretch by stretch.</summary>
internal sealed class PlaySpeed
{
    private const float SecondsOfStretch = 10;
    private const int FewestStretches = 6;
    private const float SlowFramerate = 25;

    private float _seconds;
    private int _frames;
    private int _stretches;
    private int _slowStretches;

    public bool IsSlow => _stretches >= FewestStretches && _slowStretches * 2 > _stretches;

    /// <summary>Adds a frame. True when it ends a stretch: only then can the judgement be another.</summary>
    public bool Add(float seconds)
    {
        _frames++;
        _seconds += seconds;
        if (_seconds < SecondsOfStretch)
        {
            return false;
        }
        _stretches++;
        _slowStretches += _frames < SlowFramerate * _seconds ? 1 : 0;
        (_seconds, _frames) = (0, 0);
        return true;
    }
}
