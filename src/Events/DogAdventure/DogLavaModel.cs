namespace Tumbletray.Game;

/// <summary>Puppy's Way Home, Lava Leap and Beanstalk, the three events that take turns.</summary>
public enum DogLavaType { DogLavaType_NONE, DogLavaType_Lava, DogLavaType_Dog, DogLavaType_Seed }

/// <summary>The saved state of the events that take turns.</summary>
public class DogLavaData
{
    public DogLavaType CurDogLavaType { get; set; }
    /// <summary>Whether the first event has started by itself.</summary>
    public bool IsUnlock { get; set; }
    /// <summary>Not used, but part of the saved format.</summary>
    public long EndTime { get; set; }
}

/// <summary>
/// A tool for testers that starts one event after another. Lava Leap and Beanstalk alternate. Puppy's Way Home only runs when a tester starts
/// it, and Lava Leap follows. For players, the schedule decides which events are running.
/// </summary>
public sealed class DogLavaModel : BaseModel<DogLavaModel, DogLavaData>, ILevelObserver, ITesterCommands
{
    /// <summary>Higher than the last level, so that players never reach it.</summary>
    const int UnlockLevel = 99_999_999;

    void ILevelObserver.NextLevelUnlocked()
    {
        if (UserModel.Instance.CurLevel < UnlockLevel || Data.IsUnlock) return;
        Data.IsUnlock = true;
        Begin(DogLavaType.DogLavaType_Lava);
    }

    /// <summary>Ends the current event and starts the next one.</summary>
    public void StartNextEvent()
    {
        switch (Data.CurDogLavaType)
        {
            case DogLavaType.DogLavaType_Lava: Begin(DogLavaType.DogLavaType_Seed); break;
            case DogLavaType.DogLavaType_Dog:
                UIRewardsView.OnShow(DogAdventureModel.Instance.EndAcitity());
                Begin(DogLavaType.DogLavaType_Lava);
                break;
            case DogLavaType.DogLavaType_Seed: Begin(DogLavaType.DogLavaType_Lava); break;
        }
    }

    /// <summary>Starts an event, or introduces it if the schedule has started it.</summary>
    public void Begin(DogLavaType next)
    {
        Data.CurDogLavaType = next;
        SaveData();
        switch (next)
        {
            case DogLavaType.DogLavaType_Lava: Introduce(ScheduleNode.ps_100Race); break;
            case DogLavaType.DogLavaType_Seed: Introduce(ScheduleNode.ps_winStreak); break;
            case DogLavaType.DogLavaType_Dog: DogAdventureModel.Instance.StartAcitity(); break;
        }
        EventGlobal.DispatchEvent(EventGlobal.EverySecond);

        static void Introduce(ScheduleNode node)
        {
            // An event that isn't scheduled or has already been introduced needs no invitation.
            if (!Schedule.Instance.IsAvailable(node)) return;
            AsyncQueue queue = new();
            var newEvents = Participants.All<IHallEvent>().Where(hallEvent => hallEvent.Node == node && !hallEvent.IsTakingPart);
            foreach (var hallEvent in newEvents) hallEvent.QueueIntroduction(queue);
            queue.Start();
        }
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Next of the three adventures", () =>
        {
            if (Data.CurDogLavaType == DogLavaType.DogLavaType_NONE) Begin(DogLavaType.DogLavaType_Dog);
            else StartNextEvent();
            // The other two show their own invitation if they are scheduled.
            if (Data.CurDogLavaType == DogLavaType.DogLavaType_Dog) UIDogAdventureView.OnShow();
            else UIToast.OnShow(Data.CurDogLavaType == DogLavaType.DogLavaType_Seed ? "It's the beanstalk's turn" : "It's the lava's turn");
        }) { Picture = "puppy" },
    ];
}
