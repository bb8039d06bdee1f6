using System.Collections.Generic;
using Engine.Objects;
using Roded.Initialization;

namespace Roded.Hardware;

/// <summary>The shapes of screen that the game is made for, and how the screen may turn in them.</summary>
public sealed class HardwareSettings : ModuleSettings
{
    [Authored]
    private float _minAspectRatio;

    [Authored]
    private float _maxAspectRatio = float.MaxValue;

    [Authored]
    private List<ScreenAspectProfile> _screenAspectProfiles = [];

    [Authored]
    private ScreenAspectProfile _splitScreenAspectProfile = new();

    public float MinAspectRatio
    {
        get => _minAspectRatio;
        set => _minAspectRatio = value;
    }

    public float MaxAspectRatio
    {
        get => _maxAspectRatio;
        set => _maxAspectRatio = value;
    }

    public List<ScreenAspectProfile> ScreenAspectProfiles => _screenAspectProfiles;

    /// <summary>Keeps only what content can hold.</summary>
    public IScreenAspectProfile SplitScreenAspectProfile
    {
        get => _splitScreenAspectProfile;
        set => _splitScreenAspectProfile = value as ScreenAspectProfile;
    }
}
