export interface LayoutProps {
  onSelectAthlete: () => void;
  onSelectEvent: () => void;
}
