using System;

namespace Roded.UI;

/// <summary>Tells what happens to a button or toggle, and which one it was.</summary>
public interface IZUIButton
{
    event Action<IZUIButton> Deselected;

    event Action<IZUIButton> Pressed;

    event Action<IZUIButton> Released;

    event Action<IZUIButton> Selected;
}
