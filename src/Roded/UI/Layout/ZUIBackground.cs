/*
 * Copies the style's background colour to the ZUIImage found on the same object. The style may be
 * set before or after that image is looked up, so both ways end in UpdateColor, which waits until
 * both are alive. Enabling or disabling this component does the same to the image.
 */
using Engine.Objects;
using Roded.UI.Styles;

namespace Roded.UI;

/// <summary>Gives the picture beside it the background colour of the style.</summary>
public sealed class ZUIBackground : SceneComponent, IZUIElement, IZUIStylable
{
    [Authored]
    private ZUIStyleResource _style;

    private ZUIImage _image;

    public ZUIStyleResource Style
    {
        set => SetStyle(value);
    }

    protected override void OnCreated()
    {
        _image = GetComponent<ZUIImage>();
        UpdateColor();
    }

    protected override void OnEnabled() => ShowImage();

    protected override void OnDisabled() => ShowImage();

    private void SetStyle(ZUIStyleResource style)
    {
        if (Alive(style))
        {
            _style = style;
            UpdateColor();
        }
    }

    private void UpdateColor()
    {
        if (Alive(_image) && Alive(_style))
        {
            _image.Color = _style.BackgroundColor;
        }
    }

    private void ShowImage()
    {
        if (Alive(_image))
        {
            _image.ComponentEnabled = ComponentEnabled;
        }
    }
}
