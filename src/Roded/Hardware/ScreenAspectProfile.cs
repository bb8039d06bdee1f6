/*
 * Pairs an authored range of aspects with a list of orientations. Apply doesn't look at the
 * aspect, so the caller must ask IsApplicable first.
 */
using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Objects;

namespace Roded.Hardware;

/// <summary>The orientations that the screen may have while its aspect lies in a range. It starts with the first of them.</summary>
[Serializable]
public sealed class ScreenAspectProfile : IScreenAspectProfile
{
    [Authored]
    private string _name = nameof(ScreenAspectProfile);

    [Authored]
    private List<ScreenOrientation> _autoRotateOrientations =
        [ScreenOrientation.LandscapeLeft, ScreenOrientation.LandscapeRight, ScreenOrientation.Portrait, ScreenOrientation.PortraitUpsideDown];

    [Authored]
    private float _minAspectRatio;

    [Authored]
    private float _maxAspectRatio = 3;

    public void Apply()
    {
        if (_autoRotateOrientations is { } allowed)
        {
            // This goes by the numbers of the enum, from Portrait up to but without AutoRotation.
            // Orientations that aren't in the list are switched off, not skipped, so nothing stays
            // allowed from an earlier profile.
            for (var orientation = ScreenOrientation.Portrait; orientation < ScreenOrientation.AutoRotation; orientation++)
            {
                ScreenControl.AllowTurningTo(orientation, allowed.Contains(orientation));
            }
            if (allowed.Count > 0)
            {
                ScreenControl.WantedOrientation = allowed[0];
            }
        }
        ScreenControl.WantedOrientation = ScreenOrientation.AutoRotation;
    }

    /// <summary>
    /// Both ends belong to the range: with the defaults, 0 to 3, an aspect of 3 fits and 3.01
    /// doesn't.
    /// </summary>
    public bool IsApplicable(float aspect) => aspect >= _minAspectRatio && aspect <= _maxAspectRatio;

    public override string ToString() => _name;
}
