using System;
using System.Collections.Generic;
using System.Linq;

namespace Roded.UI;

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
