using System;

namespace Roded.UI;

/// <summary>A piece of a screen that can be found by its name.</summary>
public interface IUIElement : IShowable, IHideable
{
    string ID { get; }
}

public interface IHideable
{
    /// <summary>At the end of hiding.</summary>
    event Action<IHideable> Hidden;

    void Hide();
}

public interface IShowable
{
    /// <summary>At the end of showing.</summary>
    event Action<IShowable> Shown;

    void Show();
}
