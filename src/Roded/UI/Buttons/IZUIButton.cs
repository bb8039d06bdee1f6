using System;

namespace Roded.UI;

/// <summary>Reports the events of a button or toggle, with the button itself.</summary>
public interface IZUIButton
{
    event Action<IZUIButton> Deselected;

    event Action<IZUIButton> Pressed;

    event Action<IZUIButton> Released;

    event Action<IZUIButton> Selected;
}
