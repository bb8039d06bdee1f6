namespace ZARQ.UI;

/// <summary>The button that opens the tray of pups.</summary>
public class CharacterTrayUIHandler : UIHandler
{
}
