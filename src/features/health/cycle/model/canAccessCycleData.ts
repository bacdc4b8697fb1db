interface User {
  isOwner: boolean;
  isConnectedAthlete: boolean;
  /** His or her own. */
  hasCycleConsent: boolean;
}

export const canAccessCycleData = ({ isOwner, isConnectedAthlete, hasCycleConsent }: User) =>
  (isOwner || isConnectedAthlete) && hasCycleConsent;
