using System;
using Engine.Objects;
using Engine.Screen.Letters;

namespace Roded.AgeGates;

/// <summary>The sentence over the gate to another app, in four parts with a look of their own.</summary>
public sealed class ExitGateTitleText : SceneComponent
{
    [Authored]
    private TextGraphic _appName;

    [Authored]
    private TextGraphic _endPart;

    [Authored]
    private TextGraphic _firstPartText;

    [Authored]
    private TextGraphic _middlePart;

    public void SetText(string firstPart, string appName, string middlePart, string endPart)
    {
        _appName.Text = appName ?? "";
        _endPart.Text = endPart;
        _firstPartText.Text = firstPart.Replace("[APP_NAME]", appName, StringComparison.Ordinal);
        _middlePart.Text = middlePart;
    }
}
