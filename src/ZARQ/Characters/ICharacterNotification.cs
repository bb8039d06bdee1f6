namespace ZARQ.Characters;

/// <summary>Hears of it when the player gets another pup, or another form of the same.</summary>
public interface ICharacterNotification
{
    void OnCurrentCharacterChanged(Character newCurrentCharacter);
}
