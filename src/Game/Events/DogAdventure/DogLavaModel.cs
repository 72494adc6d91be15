/*
 * Records which of three adventures is on, whether it is unlocked and when it ends; a new record
 * starts at DogLavaType_NONE.
 */
namespace Tumbletray.Game;

/// <summary>Three adventures take turns.</summary>
public enum DogLavaType { DogLavaType_NONE, DogLavaType_Lava, DogLavaType_Dog, DogLavaType_Seed }

public class DogLavaData
{
    public DogLavaType CurDogLavaType { get; set; }
    public bool IsUnlock { get; set; }
    public long EndTime { get; set; }
}

public sealed class DogLavaModel : BaseModel<DogLavaModel, DogLavaData>;
