namespace Roded.UI.Scrollers;

/// <summary>How far a touch on one entry of a list is.</summary>
public enum ItemContainerTouchStates
{
    TouchStart = 0,
    TouchMove = 1,
    TouchEnd = 2,
    TouchFail = 3,
}

/// <summary>What a touch on an entry turned out to be.</summary>
public enum ItemContainerTouchSubStates
{
    TouchFail = 0,
    TouchTap = 1,
    TouchDrag = 2,
}

/// <summary>How far a touch on the list itself is.</summary>
public enum ScrollTouchStates
{
    TouchStart = 0,
    TouchMove = 1,
    TouchEnd = 2,
    TouchFail = 3,
}

/// <summary>What a touch on the list turned out to be.</summary>
public enum ScrollTouchSubStates
{
    TouchFail = 0,
    TouchScroll = 1,

    /// <summary>It left the list to the side.</summary>
    TouchOutside = 2,
}

/// <summary>What a list tells its observers.</summary>
public enum ScrollItemNotifyState
{
    ItemSelected = 0,
    ItemSnapped = 1,
    ScrollFinished = 2,
    ScrollStarted = 3,
}
