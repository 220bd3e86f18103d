/*
 * Compares a handwritten list of server calls with the request classes that the wire tables really
 * hold. Both sides are turned into strings of the same form, the full class name, a space and the
 * path, and gathered in two sets. Each set is then looked up in the other, so a call that is known
 * to one side alone fails by name. Whoever adds, removes, renames or moves a request class, or
 * changes its path, has to change the list with it.
 */
#include "api/Request.h"

#include <gtest/gtest.h>

#include <set>
#include <sstream>

namespace {

// Every call of the server, by the namespace of its class: common/GetUrl stands for GetUrlRequest and "common/GetUrl.do".
constexpr struct {
    // The namespace is written with dots, as in the names of the wire tables, and the calls are
    // words parted by spaces. The compiler joins neighbouring literals without adding anything, so
    // a literal that is followed by another must end with a space. Without it "EventCommonMenu "
    // and the "EventCommonNoticeDialogRead" after it would become one word, and the test would
    // miss one call that does not exist and report two that do. A call may stand under two
    // namespaces, as PresentRecvAll does under Home and User, because the namespace is part of
    // what is compared.
    const char *space, *calls;
} kEndpoints[] = {
    {"Palvo.HttpRequest.Common",
        "AccountDeleteEntry common/AccountTransferLanguageSet CheckAccountDelete EventCommonMenu "
        "EventCommonNoticeDialogRead common/GetUrl Home LoginApp TutorialSkipActionForDebug UserAddScheduleEnByCP "
        "UserAddScheduleEnByItem"},
    {"Palvo.HttpRequest.Dbg",
        "dbg/DbgModelViewHeadcoach dbg/DbgModelViewPlayer dbg/DbgModelViewUniform dbg/DbgModelViewZIzavAgent "
        "dbg/DbgPvPCSFinalTournamentNoLogin dbg/DbgSkitPlayView DebugMatchExec DebugMatchUserDataExec"},
    {"Palvo.HttpRequest.Event",
        "EventGroupRankingPrizeInfo EventGroupRankingTop EventGroupRankingView EventLeagueRankingMenu "
        "EventMissionPanelView EventResultView EventTowerArea EventTowerDramaPlay EventTowerMatchExec "
        "EventTowerMatchMenu EventTowerMatchResult EventTowerSaveChoice EventTowerTop EventTrialTowerDramaPlay "
        "EventTrialTowerMatchExec EventTrialTowerMatchMenu EventTrialTowerMatchResult EventTrialTowerPrizeInfo "
        "EventTrialTowerTop"},
    {"Palvo.HttpRequest.EventNurture",
        "EventNurtureBegin EventNurtureCellAbilityGetExec EventNurtureCellAbilityGetSelect "
        "EventNurtureCellAbilityOverwriteExec EventNurtureCellAbilityOverwriteSelect "
        "EventNurtureCellActiveSkillGetExec EventNurtureCellActiveSkillGetSelect "
        "EventNurtureCellActiveSkillOverwriteExec EventNurtureCellActiveSkillOverwriteSelect "
        "EventNurtureCellChallengeLearnExec EventNurtureCellChallengeLearnSelect EventNurtureCellChallengeMatchExec "
        "EventNurtureCellChallengeMatchMenu EventNurtureCellChallengeMatchResult EventNurtureCellChallengeSelectExec "
        "EventNurtureCellChallengeSelectList EventNurtureCellCombinationUpExec EventNurtureCellCombinationUpSelect "
        "EventNurtureCellConditionUpExec EventNurtureCellNationalMatchExec EventNurtureCellNationalMatchMenu "
        "EventNurtureCellNationalMatchResult EventNurtureCellNationalTeamInfo EventNurtureCellNormalMatchExec "
        "EventNurtureCellNormalMatchLearnExec EventNurtureCellNormalMatchLearnSelect EventNurtureCellNormalMatchMenu "
        "EventNurtureCellNormalMatchResult EventNurtureCellNormalMatchTop EventNurtureCellPassiveSkillGetExec "
        "EventNurtureCellPassiveSkillGetSelect EventNurtureCellPassiveSkillOverwriteExec "
        "EventNurtureCellPassiveSkillOverwriteSelect EventNurtureCellPlayableNumUpExec "
        "EventNurtureCellPlayableNumUpSelect EventNurtureCellRandomExec EventNurtureCellRandomSelect EventNurtureEnd "
        "EventNurtureGetAutoCardIndex EventNurtureGetResumeDest EventNurtureIntroPlayerAutoSet "
        "EventNurtureIntroPlayerList EventNurtureIntroPlayerReset EventNurtureIntroPlayerSet EventNurtureMapMoveExec "
        "EventNurtureMapView EventNurtureOpponentTeamInfo EventNurtureOutroMapEndExec "
        "EventNurtureOutroNurtureResultView EventNurturePlayerNurturePtMenu EventNurturePlayerNurturePtUseExec "
        "EventNurtureTeamFormationSet EventNurtureTeamGamePlanSet EventNurtureTeamHeadcoachChange "
        "EventNurtureTeamHeadcoachList EventNurtureTeamKeyManReset EventNurtureTeamKeyManSet "
        "EventNurtureTeamOrderAutoSet EventNurtureTeamOrderAutoSetPrematch EventNurtureTeamOrderSet "
        "EventNurtureTeamPositionEdit EventNurtureTeamPositionReset EventNurtureTeamRollSet "
        "EventNurtureTeamTacticsSet EventNurtureTeamTop EventNurtureTop"},
    {"Palvo.HttpRequest.EventPvpCup",
        "EventPvpCupBonusInfo EventPvpCupMatchExec EventPvpCupMatchMenu EventPvpCupMatchOpponentMenu "
        "EventPvpCupMatchOpponentSet EventPvpCupMatchOpponentTeamInfo EventPvpCupMatchResult EventPvpCupPrizeInfo "
        "EventPvpCupRanking EventPvpCupRankingTop EventPvpCupTop UserAddPvpCupEnByCP UserAddPvpCupEnByItem"},
    {"Palvo.HttpRequest.Follow",
        "FollowAdd FollowAddMulti FollowerList FollowingList FollowMatchExec FollowMatchMenu FollowMatchResult "
        "FollowOpponentTeamInfo FollowRemove FollowTop FollowUserSearch"},
    {"Palvo.HttpRequest.Grow",
        "TeamPlayerAwake TeamPlayerBreakthrough TeamPlayerBreakthroughMenu TeamPlayerEvolve TeamPlayerGrowMenu "
        "TeamPlayerHeadcoachEvolve TeamPlayerMultiEnhanceExec TeamPlayerSkillInheritanceExec "
        "TeamPlayerSkillInheritanceList TeamPlayerSkillUnlock TeamPlayerSynonymAbilitySkillList "
        "TeamPlayerSynonymExec TeamPlayerSynonymMenu TeamPlayerSynonymPointDetail TeamPlayerSynonymSet"},
    {"Palvo.HttpRequest.Home",
        "CampaignBonusInfoList LoginStamp MissionGetAllPrize MissionGetPrize MissionListView PresentList PresentRecv "
        "PresentRecvAll PresentRecvLogList UserEventNoticeDialogRead UserNoticeDialogRead"},
    {"Palvo.HttpRequest.HumanRsrc",
        "Gacha GachaBoxLineup GachaBoxLineupReset GachaExchangeExec GachaExchangeList GachaExec GachaLineup "
        "GachaProvisionPercentage HRHeadcoachOffer HRHeadcoachOfferExec HRPlayerScoutExec HRPlayerScoutLineupView "
        "HRPlayerScoutListView HRTop SecretarySelectExec SecretarySelectList TeamLimitedTransferCancel "
        "TeamLimitedTransferFin TeamLimitedTransferFinImmediate TeamLimitedTransferMenu TeamLimitedTransferResult "
        "TeamLimitedTransferSlotUnlock TeamLimitedTransferStart TeamLimitedTransferUseItem "
        "TeamPlayerSlotFromZIzavList TeamPlayerSlotFromZIzavReset TeamPlayerSlotFromZIzavSet"},
    {"Palvo.HttpRequest.Match",
        "DebugMatchGetAnim MatchCoachingSet MatchCupEntry MatchCupList MatchCupListForAutoSetting MatchCupMatchExec "
        "MatchCupMatchResult MatchCupMenu MatchExecClientTest MatchGetAnim MatchLeagueEntry MatchLeagueList "
        "MatchLeagueMatchExec MatchLeagueMatchResult MatchLeagueMenu MatchOpponentTeamInfo "
        "tutorial/TutorialV3MatchLeagueMatchExec"},
    {"Palvo.HttpRequest.MatchSpClub",
        "MatchSpClubFinalCupMatchExec MatchSpClubFinalCupMatchResult MatchSpClubFinalCupMenu "
        "MatchSpClubFinalLeagueMatchExec MatchSpClubFinalLeagueMatchResult MatchSpClubFinalLeagueMenu "
        "MatchSpClubQualifyEntry MatchSpClubQualifyList MatchSpClubQualifyMatchExec MatchSpClubQualifyMatchResult "
        "MatchSpClubQualifyMenu"},
    {"Palvo.HttpRequest.MatchSpLoser",
        "MatchSpLoserCupEntry MatchSpLoserCupList MatchSpLoserCupMatchExec MatchSpLoserCupMatchResult "
        "MatchSpLoserCupMenu"},
    {"Palvo.HttpRequest.MatchSpNational",
        "MatchSpNationalCountryList MatchSpNationalCountrySet MatchSpNationalFinalCupMatchExec "
        "MatchSpNationalFinalCupMatchResult MatchSpNationalFinalCupMenu MatchSpNationalFinalLeagueMatchExec "
        "MatchSpNationalFinalLeagueMatchResult MatchSpNationalFinalLeagueMenu MatchSpNationalHeadcoachList "
        "MatchSpNationalHeadcoachSet MatchSpNationalOpponentTeamInfo MatchSpNationalQualifyEntry "
        "MatchSpNationalQualifyMatchExec MatchSpNationalQualifyMatchResult MatchSpNationalQualifyMenu "
        "MatchSpNationalTeamAwake MatchSpNationalTeamEditMenu MatchSpNationalTeamFormationSet "
        "MatchSpNationalTeamGamePlanSet MatchSpNationalTeamKeyManReset MatchSpNationalTeamKeyManSet "
        "MatchSpNationalTeamOrderAutoSet MatchSpNationalTeamOrderSet MatchSpNationalTeamPositionEdit "
        "MatchSpNationalTeamPositionReset MatchSpNationalTeamRollSet MatchSpNationalTeamTacticsSet "
        "MatchSpNationalTeamTop MatchSpNationalUniformNumberMenu MatchSpNationalUniformNumberSet"},
    {"Palvo.HttpRequest.NpcArena",
        "NpcArenaDailyDetail NpcArenaDailyMatchExec NpcArenaDailyMatchMenu NpcArenaDailyMatchResult NpcArenaDailyTop "
        "NpcArenaEventDetail NpcArenaEventMatchExec NpcArenaEventMatchMenu NpcArenaEventMatchResult NpcArenaEventTop"},
    {"Palvo.HttpRequest.PvPArena",
        "PvPArenaDivisionResult PvPArenaMatchExec PvPArenaMatchMenu PvPArenaMatchOpponentChange PvPArenaMatchResult "
        "PvPArenaOpponentTeamInfo PvPArenaRecoverEn PvPArenaTop PvPTop"},
    {"Palvo.HttpRequest.PvPChampionship",
        "PvpCsEntry PvPCSFinalAssistantcoachChange PvPCSFinalAssistantcoachRemove PvPCSFinalHeadcoachChange "
        "PvPCSFinalTeamCopyView PvPCSFinalTeamFormationSet PvPCSFinalTeamGamePlanSet PvPCSFinalTeamHCList "
        "PvPCSFinalTeamKeyManReset PvPCSFinalTeamKeyManSet PvPCSFinalTeamOrderAutoSet "
        "PvPCSFinalTeamOrderCopyFromDeck PvPCSFinalTeamOrderSet PvPCSFinalTeamPositionEdit "
        "PvPCSFinalTeamPositionReset PvPCSFinalTeamRollSet PvPCSFinalTeamTacticsSet PvPCSFinalTeamTop PvPCSFinalTop "
        "PvPCSFinalTournament PvPCSFinalTournamentAllRead PvPCSFinalTournamentList PvPCSFinalTournamentWatchMenu "
        "PvPCSFinalTournamentWatchResult PvPCSFinalVoteExec PvPCSFinalVoteResult PvPCSFinalVoteTeamInfo "
        "PvPCSFinalVoteTop PvPCSFinalVoteTournament PvPCSMarketBuyExec PvPCSMarketList PvPCSPlayoffTop "
        "PvPCSQualifyLastMatchExec PvPCSQualifyLastMatchMenu PvPCSQualifyLastMatchResult PvPCSQualifyLastRanking "
        "PvPCSQualifyLastTop PvPCSQualifyOpponentTeamInfo PvPCSQualifyPreMatchExec PvPCSQualifyPreMatchMenu "
        "PvPCSQualifyPreMatchResult PvPCSQualifyPreRanking PvPCSQualifyPreTop PvPCSSectionResult"},
    {"Palvo.HttpRequest.Rorizirodi",
        "RorizirodiMenu RorizirodiPlayerCreateBegin RorizirodiPlayerCreateCancel RorizirodiPlayerCreateCheck "
        "RorizirodiPlayerCreateEnd RorizirodiPlayerEdit RorizirodiPlayerList RorizirodiPostSNS "
        "RorizirodiSlotPlayerSet RorizirodiSlotUnlock"},
    {"Palvo.HttpRequest.Shop", "MarketBuyExec MarketList ShopCp ShopLimitedOffer ShopPremiumPass ShopTop"},
    {"Palvo.HttpRequest.SignInWithApple", "common/siwa/CheckSignInWithApple"},
    {"Palvo.HttpRequest.Team",
        "TeamAssistantcoachChange TeamAssistantcoachRemove TeamFormationSet TeamGamePlanSet TeamHeadcoachChange "
        "TeamHeadcoachList TeamKeyManReset TeamKeyManSet TeamOrderAutoSet TeamOrderSet TeamPlayerInjuryRecovery "
        "TeamPlayerList TeamPlayerLock TeamPlayerMove TeamPlayerNewFlagOff TeamPlayerPlaystyleActive "
        "TeamPlayerRetire TeamPlayerStorageList TeamPlayerStorageNameSet TeamPlayerUniformNumberDeckChange "
        "TeamPlayerUniformNumberMenu TeamPlayerUniformNumberRelease TeamPlayerUniformNumberSet TeamPositionEdit "
        "TeamPositionReset TeamRollSet TeamStaffList TeamTacticsSet TeamTop UserPresetDeckCopy UserPresetDeckLoad "
        "UserPresetDeckRead UserPresetDeckSave UserPresetNameSet UserPresetProtectSet UserWearList"},
    {"Palvo.HttpRequest.TeamEdit",
        "TeamEditEmblemSet TeamEditHometownSet TeamEditNameSet TeamEditTop TeamEditUniformPackSet TeamEditUniformSet"},
    {"Palvo.HttpRequest.TeamInfo",
        "TeamInfoHistoryDetail TeamInfoHistoryList TeamInfoLastYearResultFromDrama TeamInfoLeaguePlayerRanking "
        "TeamInfoLeagueTeamRanking TeamInfoMenu TeamInfoStatsPlayer TeamInfoStatsTeam"},
    {"Palvo.HttpRequest.Tournament",
        "PrivateTournamentCreate PrivateTournamentCreateReserve PrivateTournamentDelete PrivateTournamentEntry "
        "PrivateTournamentEntryReserve PrivateTournamentEntryReserveCancel PrivateTournamentEntryReserveResume "
        "PrivateTournamentList PrivateTournamentPresetSave PrivateTournamentResultList PrivateTournamentRoomAllRead "
        "PrivateTournamentRoomResultView PrivateTournamentRoomTeamInfo PrivateTournamentRoomWatchMenu "
        "PrivateTournamentRoomWatchResult PrivateTournamentTeamOrderCopyFromDeck"},
    {"Palvo.HttpRequest.Town",
        "FanServiceExec FanServiceImmediate FanServicePrize TownEquipmentClubhouseAutoFlagSet "
        "TownEquipmentClubhouseDelete TownEquipmentClubhouseSet TownEquipmentStadiumAutoFlagSet "
        "TownEquipmentStadiumDelete TownEquipmentStadiumSet TownHome TownTileDispFlg TownTileScheduleImmediate "
        "TownTileScheduleStartLevelUp"},
    {"Palvo.HttpRequest.Tutorial",
        "tutorial/TutorialGacha tutorial/TutorialHome tutorial/TutorialHometownSet "
        "tutorial/TutorialHRPlayerScoutExec tutorial/TutorialHRPlayerScoutListView "
        "tutorial/TutorialMatchLeagueMatchResult tutorial/TutorialMatchLeagueMenu tutorial/TutorialPlayClear "
        "tutorial/TutorialStepSeq tutorial/TutorialTeamEditEmblemSet tutorial/TutorialTeamEditFix "
        "tutorial/TutorialTeamEditMenu tutorial/TutorialTeamEditNameSet tutorial/TutorialTeamEditUniformSet "
        "tutorial/TutorialTeamOrderSet tutorial/TutorialTeamTop tutorial/TutorialV3ChoiceRecord "
        "tutorial/TutorialV3Gacha tutorial/TutorialV3GachaExec tutorial/TutorialV3Home tutorial/TutorialV3PlayClear"},
    {"Palvo.HttpRequest.User",
        "ClubhouseBackground ClubhouseBackgroundSet NotificationSet PostSNS PresentRecvAll UserBadgeViewedSet "
        "UserDramaPlay UserEntrySkipSpMatch UserEntrySkipStepMatchIdx UserFlagMenuBadgeViewedSet UserGuideViewedSet "
        "UserItemListView UserProfileSettingSet UserProfileTitleSet UserProfileView UserSecretaryInfoList "
        "UserSecretarySetViewed UserStepCurrentMatchIdx"},
    {"Palvo.HttpRequest.Wear", "WearAllRemove WearEquip WearImprove WearRemove WearSelectRemove WearSell WearSetEffectInfo"},
    {"Palvo.HttpRequest.ZIzavCommon", "ZIzavHome ZIzavUserAddScheduleEnByCP ZIzavUserAddScheduleEnByItem"},
    {"Palvo.HttpRequest.ZIzavGrow",
        "ZIzavTeamPlayerAwake ZIzavTeamPlayerBreakthrough ZIzavTeamPlayerBreakthroughMenu ZIzavTeamPlayerEvolve "
        "ZIzavTeamPlayerGrowMenu ZIzavTeamPlayerMultiEnhanceExec ZIzavTeamPlayerSkillInheritanceExec "
        "ZIzavTeamPlayerSkillInheritanceList ZIzavTeamPlayerSkillUnlock"},
    {"Palvo.HttpRequest.ZIzavHome",
        "ZIzavMatchLeagueTaskList ZIzavMatchLeagueTaskReceive ZIzavPresentList ZIzavPresentRecv ZIzavPresentRecvAll "
        "ZIzavPresentRecvLogList ZIzavUnlock ZIzavYearEndPaySalaryExec ZIzavYearEndPaySalaryList "
        "ZIzavYearEndPlayerRetire ZIzavYearEndResultView"},
    {"Palvo.HttpRequest.ZIzavHumanRsrc",
        "ZIzavHRAgentLineup ZIzavHRAgentOffer ZIzavHRAgentOfferExec ZIzavHRAgentProvisionPercentage "
        "ZIzavHRPlayerScoutExec ZIzavHRPlayerScoutListView ZIzavHRTop ZIzavTeamPlayerSlotFromKldList "
        "ZIzavTeamPlayerSlotFromKldReset ZIzavTeamPlayerSlotFromKldSet"},
    {"Palvo.HttpRequest.ZIzavMatch",
        "ZIzavMatchCoachingSet ZIzavMatchCrownsCupMatchExec ZIzavMatchCrownsCupMatchResult ZIzavMatchCrownsCupMenu "
        "ZIzavMatchLeagueEntry ZIzavMatchLeagueList ZIzavMatchLeagueMatchExec ZIzavMatchLeagueMatchResult "
        "ZIzavMatchLeagueMenu ZIzavMatchOpponentTeamInfo ZIzavMatchZevazaFinalCupMatchExec "
        "ZIzavMatchZevazaFinalCupMatchResult ZIzavMatchZevazaFinalCupMenu ZIzavMatchZevazaQualifyMatchExec "
        "ZIzavMatchZevazaQualifyMatchResult ZIzavMatchZevazaQualifyMenu"},
    {"Palvo.HttpRequest.ZIzavTeam",
        "ZIzavTeamFormationSet ZIzavTeamGamePlanSet ZIzavTeamHeadcoachChange ZIzavTeamKeyManReset ZIzavTeamKeyManSet "
        "ZIzavTeamOrderAutoSet ZIzavTeamOrderSet ZIzavTeamPlayerInjuryRecovery ZIzavTeamPlayerList "
        "ZIzavTeamPlayerLock ZIzavTeamPlayerNewFlagOff ZIzavTeamPlayerRetire ZIzavTeamPlayerUniformNumberMenu "
        "ZIzavTeamPlayerUniformNumberSet ZIzavTeamPositionEdit ZIzavTeamRollSet ZIzavTeamTacticsSet ZIzavTeamTop"},
    {"Palvo.HttpRequest.ZIzavTeamEdit",
        "ZIzavTeamEditEmblemSet ZIzavTeamEditNameSet ZIzavTeamEditTop ZIzavTeamEditUniformPackSet "
        "ZIzavTeamEditUniformSet"},
    {"Palvo.HttpRequest.ZIzavTeamInfo",
        "ZIzavTeamInfoHistoryDetail ZIzavTeamInfoHistoryList ZIzavTeamInfoLeaguePlayerRanking "
        "ZIzavTeamInfoLeagueTeamRanking ZIzavTeamInfoMenu ZIzavTeamInfoStatsPlayer ZIzavTeamInfoStatsTeam"},
    {"Palvo.HttpRequest.ZIzavTown",
        "ZIzavTownEquipmentClubhouseAutoFlagSet ZIzavTownEquipmentClubhouseDelete ZIzavTownEquipmentClubhouseSet "
        "ZIzavTownEquipmentStadiumAutoFlagSet ZIzavTownEquipmentStadiumDelete ZIzavTownEquipmentStadiumSet "
        "ZIzavTownHome ZIzavTownTileDispFlg"},
    {"Palvo.HttpRequest.ZIzavTutorial",
        "tutorial/ZIzavTutorialHome tutorial/ZIzavTutorialHRPlayerScoutExec "
        "tutorial/ZIzavTutorialHRPlayerScoutListView tutorial/ZIzavTutorialPlayClear "
        "tutorial/ZIzavTutorialTeamEditEmblemSet tutorial/ZIzavTutorialTeamEditFix "
        "tutorial/ZIzavTutorialTeamEditMenu tutorial/ZIzavTutorialTeamEditNameSet "
        "tutorial/ZIzavTutorialTeamEditUniformSet"},
    {"Palvo.HttpRequest.ZIzavUser",
        "ZIzavStepCurrentMatchIdx ZIzavUserDramaPlay ZIzavUserGuideViewedSet ZIzavUserItemListView "
        "ZIzavUserSecretaryInfoList ZIzavUserSecretarySetViewed"},
    {"Palvo.HttpRequest._Old",
        "HRPlayerOffer HRPlayerOfferExec HRPlayerOfferGachaExec HRPlayerOfferGachaList HRPlayerOfferListCancel "
        "HRPlayerScoutContinueView HRPlayerTryout HRPlayerTryoutPassExec HRScoutOffer HRScoutOfferExec "
        "TeamPlayerExtendContinueView TeamPlayerExtendExec TeamPlayerExtendList"},
    {"RORUR.HttpRequest.Brelo", "brelo/BreloReward"},
    {"RORUR.HttpRequest.InAppPurchase",
        "iap/CompleteIapPurchaseApple iap/CompleteIapPurchaseGoogle iap/CompleteIapPurchaseGooglePBL "
        "iap/CompleteIapPurchaseGooglePromo iap/CompleteIapPurchaseGooglePromoPBL iap/ConfirmIapUnderAge "
        "iap/CpBuyCheck iap/CpProductList iap/StartIapPurchaseApple iap/StartIapPurchaseGoogle iap/UserAgeChangeExec"},
    {"RORUR.HttpRequest.Login",
        "common/AccountTransfer common/facebook/AccountTransferFacebook "
        "common/facebook/AccountTransferFacebookRegist common/facebook/AccountTransferFacebookUnregist "
        "common/AccountTransferPasswordRegist common/siwa/AccountTransferSignInWithApple "
        "common/siwa/AccountTransferSignInWithAppleCheck common/siwa/AccountTransferSignInWithAppleRegist "
        "common/siwa/AccountTransferSignInWithAppleUnregist common/twitter/AccountTransferTwitter "
        "common/twitter/AccountTransferTwitterRegist common/CheckAccountTransfer dbg/DbgLogin dbg/DbgRegistAccount "
        "GetBaseData common/GetUrl Login RegistAccount common/siwa/RevokeSignInWithApple"},
    {"RORUR.HttpRequest.Norrow", "norrow/NorrowInvite norrow/NorrowReward"},
    {"RORUR.HttpRequest.Pella", "RegistPellaId"},
};

// Class and path are compared as one string, so a mistake in either of them shows up twice. If
// ShopTopRequest had the path "Shop.do", the first check would print "missing:
// Palvo.HttpRequest.Shop.ShopTopRequest ShopTop.do" and the second "unheard of:
// Palvo.HttpRequest.Shop.ShopTopRequest Shop.do". Two such lines with the same class mean a
// changed path; two with the same path mean a class that was renamed or has moved to another
// namespace.
TEST(Endpoints, eachHasItsClassAndPath) {
    // Sets make the order of the list and of the tables irrelevant, and print the failures sorted
    // by namespace and class. They also swallow repetition: a call written twice under one
    // namespace counts once and is not reported.
    std::set<std::string> expected, found;
    // The order of the areas has no meaning, and a namespace could even be split over two entries,
    // since everything ends up in the same set.
    for (auto& area : kEndpoints) {
        // Each area gets a stream of its own. Reading past the last word leaves a stream in a
        // failed state, which is what ends the loop below, so one stream could not simply be used
        // again for the next area.
        std::istringstream calls(area.calls);
        // Reading by words skips any run of spaces, so an extra one in the list does no harm. The
        // folder belongs to the path but not to the class: "common/siwa/CheckSignInWithApple"
        // gives the class CheckSignInWithAppleRequest and the path
        // "common/siwa/CheckSignInWithApple.do". The class name begins after the last slash, so
        // nested folders are cut off together. For a call without a slash, such as "ShopTop",
        // rfind gives npos, and adding one wraps around to 0, which keeps the whole word.
        for (std::string call; calls >> call;)
            expected.insert(std::string(area.space) + "." + call.substr(call.rfind('/') + 1) + "Request " + call + ".do");
    }
    // The array of tables ends with a null pointer, not with a count, so the loop relies on that
    // last entry. Tables whose call is null describe records that are not sent as requests, and
    // are passed over; counting them would make each one an unheard of call. The name of a table
    // already includes its namespace, so only the space and the path are added to match the
    // strings built above.
    for (auto table = wire::kTables; *table; ++table)
        if ((*table)->call) found.insert(std::string((*table)->name) + " " + (*table)->call->path);
    // Finds calls of the list that no table offers, for instance after a class was removed or its
    // path misspelt. EXPECT lets the loop go on after a failure, so one run names every
    // difference.
    for (auto& call : expected) EXPECT_TRUE(found.contains(call)) << "missing: " << call;
    // The other direction is needed too: without it, a new request class that nobody entered in
    // the list would go unnoticed, because the check above only asks for what the list contains.
    for (auto& call : found) EXPECT_TRUE(expected.contains(call)) << "unheard of: " << call;
}

}  // namespace
