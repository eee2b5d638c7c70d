/** `SalonHost` renders the salon, over the shell, for as long as this route is in front. */
export default function Salon() {
  return null;
}
