using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Roded.UI;

/// <summary>A part of the screen that somebody wants for himself.</summary>
public interface IScreenSpaceReservation
{
    Rect Area { get; }

    string ID { get; }
}

/// <summary>Shows and hides what is on the screen, and knows which parts of it are taken.</summary>
public interface IUIService
{
    void Add(IUIElement element);

    void Add(IScreenSpaceReservation reservation);

    IUIElement Get(string id);

    List<IUIElement> GetAllRegisteredElements();

    IReadOnlyCollection<IScreenSpaceReservation> GetScreenSpaceReservations();

    void Hide(IUIElement element);

    void Hide(IReadOnlyList<IUIElement> elements);

    void HideAll();

    void HideAllExcept(IReadOnlyList<IUIElement> exceptions);

    void Remove(IUIElement element);

    void Remove(IScreenSpaceReservation reservation);

    void Show(IUIElement element);

    void Show(IReadOnlyList<IUIElement> elements);

    void ShowAll();
}

/// <summary>For games that register one; ids count in any case.</summary>
public sealed class UIService : IUIService, IDisposable
{
    private readonly List<IUIElement> _elements = [];
    private readonly Dictionary<string, IScreenSpaceReservation> _screenSpaceReservations = new(StringComparer.OrdinalIgnoreCase);

    public void Dispose()
    {
        _elements.Clear();
        _screenSpaceReservations.Clear();
    }

    public void Add(IUIElement element)
    {
        ArgumentNullException.ThrowIfNull(element);
        _elements.Add(element);
    }

    public void Add(IScreenSpaceReservation reservation)
    {
        ArgumentNullException.ThrowIfNull(reservation);
        _screenSpaceReservations.Add(reservation.ID, reservation);
    }

    /// <summary>For one that has moved; false when it isn't registered.</summary>
    public bool RefreshOccupiedSpace(IScreenSpaceReservation reservation)
    {
        ArgumentNullException.ThrowIfNull(reservation);
        var isKnown = _screenSpaceReservations.ContainsKey(reservation.ID);
        if (isKnown)
        {
            _screenSpaceReservations[reservation.ID] = reservation;
        }
        return isKnown;
    }

    public IUIElement Get(string id)
    {
        ArgumentNullException.ThrowIfNull(id);
        return _elements.Find(element => string.Equals(element.ID, id, StringComparison.OrdinalIgnoreCase));
    }

    public List<IUIElement> GetAllRegisteredElements() => [.. _elements];

    public IReadOnlyCollection<IScreenSpaceReservation> GetScreenSpaceReservations() => _screenSpaceReservations.Values;

    public void Hide(IUIElement element)
    {
        ArgumentNullException.ThrowIfNull(element);
        element.Hide();
    }

    public void Hide(IReadOnlyList<IUIElement> elements)
    {
        ArgumentNullException.ThrowIfNull(elements);
        foreach (var element in elements)
        {
            element.Hide();
        }
    }

    public void HideAll() => Hide(GetAllRegisteredElements());

    public void HideAllExcept(IReadOnlyList<IUIElement> exceptions)
    {
        ArgumentNullException.ThrowIfNull(exceptions);
        Hide(_elements.Except(exceptions).ToList());
    }

    public void Remove(IUIElement element)
    {
        ArgumentNullException.ThrowIfNull(element);
        _elements.Remove(element);
    }

    public void Remove(IScreenSpaceReservation reservation)
    {
        ArgumentNullException.ThrowIfNull(reservation);
        _screenSpaceReservations.Remove(reservation.ID);
    }

    public void Show(IUIElement element)
    {
        ArgumentNullException.ThrowIfNull(element);
        element.Show();
    }

    public void Show(IReadOnlyList<IUIElement> elements)
    {
        ArgumentNullException.ThrowIfNull(elements);
        foreach (var element in elements)
        {
            element.Show();
        }
    }

    public void ShowAll() => Show(GetAllRegisteredElements());
}
