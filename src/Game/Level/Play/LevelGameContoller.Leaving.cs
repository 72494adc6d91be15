namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>The player goes on after a loss.</summary>
    public void Resurgence(ResurgenceType type)
    {
        switch (type)
        {
            case ResurgenceType.ResurgenceType_Ad:
                Resurgence(3);
                break;
            case ResurgenceType.ResurgenceType_Recall or ResurgenceType.ResurgenceType_Recall2SFlash60Time or ResurgenceType.ResurgenceType_Recall1BFlash60Time:
                Resurgence(GameChechItems.Things.Count);
                break;
            default:
                _gameTime += type == ResurgenceType.ResurgenceType_Ad20Time ? 20 : 60;
                Resurgence(0);
                break;
        }
    }

    /// <summary>Sends so many things from the tray back to the board and opens it again.</summary>
    void Resurgence(int recallCount)
    {
        foreach (var thing in GameChechItems.Return(recallCount))
        {
            thing.ReturnPos(gameItems);
            itemdesktop.Add(thing);
            Count(thing, -1);
        }
        After(0.4f, () => (isFail, _isCanClick) = (false, true));
    }

    /// <summary>The player gives the level up.</summary>
    public void FailLevel()
    {
        CommonModel.Instance.TodayGameTimes++;
    }

    /// <summary>Leaves the level for the hall.</summary>
    public void ExitLevelGame()
    {
        UILevel.OnClose();
        RecyclModel();
        Node.Active = false;
        EventGlobal.DispatchEvent(EventEnum.EnterLevel);
    }

    /// <summary>Begins the same level again behind the mask.</summary>
    public void OnResStart() => UILevelMaskView.OnShow(Init, isAni: true);
}
