/*
 * Holds two independent effects for the buttons of the notice. One swaps a picture while the
 * button is down and puts the first one back on release or deselection; the other logs an event on
 * release.
 */
using Engine.Drawing;
using Engine.Objects;
using Roded.UI;

namespace Roded.Legal;

/// <summary>Shows another picture while the button is pressed.</summary>
public sealed class PressedImageButtonEffect : ZUIButtonEffect
{
    [Authored]
    private ZUIImage _image;

    [Authored]
    private Sprite _pressedImage;

    /// <summary>
    /// The picture found at creation. A sprite that other code sets later is replaced by this one
    /// at the next release.
    /// </summary>
    private Sprite _originalSprite;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Alive(_image))
        {
            _originalSprite = _image.Sprite;
        }
    }

    protected override void OnButtonPressed(IZUIButton button)
    {
        base.OnButtonPressed(button);
        Show(_pressedImage);
    }

    protected override void OnButtonReleased(IZUIButton button)
    {
        base.OnButtonReleased(button);
        Show(_originalSprite);
    }

    /// <summary>
    /// A press can end by deselection without a release on the button; without this the pressed
    /// picture would stay.
    /// </summary>
    protected override void OnButtonDeselected(IZUIButton button)
    {
        base.OnButtonDeselected(button);
        Show(_originalSprite);
    }

    private void Show(Sprite sprite)
    {
        if (Alive(_image))
        {
            _image.Sprite = sprite;
        }
    }
}

/// <summary>Tells that the notice was confirmed.</summary>
public sealed class TelemetryEventButtonEffect : ZUIButtonEffect
{
    /// <summary>
    /// Logs at the release, so a button that is still held down has sent nothing yet.
    /// </summary>
    protected override void OnButtonReleased(IZUIButton button) => LegalPopupTelemetry.LogEvent("LegalPopup.ConfirmPressed", null);
}
