using System.Collections.Generic;

namespace Roded.UI;

/// <summary>Shows and hides the elements of the screen, and knows which parts of it they cover.</summary>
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
