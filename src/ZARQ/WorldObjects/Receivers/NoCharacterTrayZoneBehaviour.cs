namespace ZARQ.WorldObjects;

/// <summary>Nobody can choose another pup while this one is in the object's zone.</summary>
public class NoCharacterTrayZoneBehaviour : WorldObjectBehavior
{
    public void ShowCharacterTrayButton(bool show, bool snap)
    {
    }
}
