import compress from '@fastify/compress';
import fastify, { type FastifyInstance, type RouteOptions } from 'fastify';
import { logger } from '@/shared/logger';
import { addAuthRoutes } from './accounts/authRoutes';
import { limitStrangersBodies } from './accounts/limitStrangersBodies';
import { scheduleParentsLinks } from './accounts/parentsLinks';
import { readSecretKey } from './accounts/secretKey';
import { requireSession } from './accounts/sessions';
import type { SignInContext } from './accounts/signInContext';
import { isKeyOf } from './accounts/twoFactor';
import { addAppLinks } from './appLinks';
import { type AppVersions, addAppVersion } from './appVersion';
import { addGuestPromotion } from './athletes/promoteGuest';
import { addBrowserClient } from './browserClient';
import { addCoachBoard } from './coach/coachRoutes';
import { scheduleReadinessMails } from './coach/readinessMails';
import { addMyConnections } from './connections/athleteRoutes';
import { addProfileConnections } from './connections/coachRoutes';
import { addInvitations } from './connections/invitationRoutes';
import { addConsents } from './consents/consentRoutes';
import type { PolicyVersions } from './consents/consents';
import { type Database, type DatabaseOptions, openDatabase } from './database/openDatabase';
import { addDiaryComments } from './diary/commentRoutes';
import { addDiary } from './diary/diaryRoutes';
import { addDiaryTemplates } from './diary/templateRoutes';
import { addEventDocuments } from './documents/eventDocuments';
import { addShootingStatsPdf } from './documents/shootingStats';
import { addStopwatchExport } from './documents/stopwatchExport';
import { addEquipment } from './equipment/equipmentRoutes';
import { addErrorReports } from './errorReports';
import { answerFailure } from './http/answerFailure';
import { AnswerThreads } from './http/answerThreads';
import { allowOtherOrigins } from './http/crossOrigin';
import { dropUnread } from './http/dropUnread';
import { readForms } from './http/formFile';
import { readJsonBodies } from './http/jsonBody';
import { TooMuchAtOnce } from './http/largeReads';
import { notFound, Refusal } from './http/refusal';
import { securityHeaders } from './http/securityHeaders';
import { type Api, checkWithZod } from './http/validation';
import { addSessionLibrary } from './library/sessionLibrary';
import { scheduleMapEnds } from './livemaps/liveMaps';
import { addLiveMapPage } from './livemaps/pageRoutes';
import { addLiveMapRiders } from './livemaps/riderRoutes';
import { addOutbox, isLoopback, outboxSender } from './mail/outbox';
import { refuseMails, type SendMail, senderOf, smtpSender } from './mail/sendMail';
import { addPhotos } from './photos/photoRoutes';
import { addTrainingPlans } from './plans/planRoutes';
import { addAccount } from './profile/accountRoutes';
import { addMyAthlete } from './profile/myAthleteRoutes';
import { addSetup } from './profile/setupRoutes';
import { addShareCodes } from './sharing/codeRoutes';
import { addDetaching } from './sharing/detachRoutes';
import { addShares } from './sharing/shareRoutes';
import { addStartLists } from './startlists/startListRoutes';
import { addStatistics } from './statistics/statisticsRoutes';
import { addCollectionRoutes } from './sync/collectionRoutes';
import { addChangeTimes, noteStart } from './sync/restarts';
import { addSyncRoutes } from './sync/syncRoutes';
import { addTeamAnalytics } from './teams/teamRoutes';

export interface ServerOptions extends DatabaseOptions {
  host: string;
  /** 0 takes a free one. */
  port: number;
  appVersions: AppVersions;
  policyVersions?: PolicyVersions;
  /** Of the certificates that the Android app is signed with. */
  androidFingerprints?: readonly string[];
  /** The exported browser client. */
  clientDir?: string;
  /** Without it, mails are kept for a page of their own, on one's own machine only. */
  smtpUrl?: string;
  mailFrom?: string;
  /** Where mailed links begin; without it, at the address that the server listens at. */
  publicUrl?: string;
  /** Encrypts secrets in the database. Without it, the data folder holds one. */
  secretKey?: string;
  /** Addresses or ranges of the proxies whose word on the caller's address counts. */
  trustedProxies?: string;
  /** For tests: answers in place of the federation's registry. */
  startListSource?: string;
  /** For tests: hears of every route. */
  onRoute?: (route: RouteOptions) => void;
}

export interface Server {
  /** What people open. */
  url: string;
  /** The page with the mails, unless they are sent. */
  outboxUrl: string | null;
  database: Database;
  sendMail: SendMail;
  /** Lets running requests finish. */
  close: () => Promise<void>;
}

function addApi(api: Api, context: SignInContext, options: ServerOptions): void {
  const { database, policies } = context;
  readJsonBodies(api);
  readForms(api);
  api.addHook('onRequest', allowOtherOrigins);
  api.addHook('preParsing', limitStrangersBodies(database));
  api.addHook('onSend', dropUnread);
  api.addHook('onSend', addChangeTimes(database));
  api.addHook('onRequest', async (_, reply) => {
    reply.header('Cache-Control', 'no-store');
  });

  addAppVersion(api, options.appVersions);
  addErrorReports(api, database);
  addAuthRoutes(api, context);
  addConsents(api, database, policies);
  addSyncRoutes(api, database);
  addCollectionRoutes(api, database);
  addEquipment(api, database);
  addDetaching(api, database);
  addShares(api, context);
  addShareCodes(api, context);
  addSessionLibrary(api, database);
  addPhotos(api, database, options.publicUrl);
  addAccount(api, database);
  addSetup(api, database);
  addMyAthlete(api, database);
  addMyConnections(api, context);
  addProfileConnections(api, context);
  addInvitations(api, context);
  addGuestPromotion(api, database);
  addDiary(api, database);
  addDiaryComments(api, database, context.sendMail);
  addDiaryTemplates(api, database);
  addTrainingPlans(api, database);
  addEventDocuments(api, database);
  addShootingStatsPdf(api, database);
  addStopwatchExport(api, database);
  addLiveMapPage(api, context);
  addLiveMapRiders(api, database);
  addStartLists(api, database, options.startListSource);
  addStatistics(api, database);
  addTeamAnalytics(api, database);
  addCoachBoard(api, database);

  api.all('/*', () => {
    throw new Refusal(404, notFound);
  });
}

function chooseSender(
  { smtpUrl, mailFrom }: ServerOptions,
  database: Database,
  hasOutbox: boolean,
) {
  if (smtpUrl) return smtpSender(smtpUrl, senderOf(smtpUrl, mailFrom));
  return hasOutbox ? outboxSender(database) : refuseMails;
}

/** Nobody on another machine is to reach it, not through a proxy either. */
function isForOneself({ host, publicUrl }: ServerOptions): boolean {
  return isLoopback(host) && (!publicUrl || isLoopback(new URL(publicUrl).hostname));
}

/** All routes of the API on a database. Nobody can reach them yet. */
export function buildApp(
  options: ServerOptions,
  { database, secretKey, sendMail }: Pick<SignInContext, 'database' | 'secretKey' | 'sendMail'>,
) {
  const app: FastifyInstance = fastify({
    // Enough for a form. Whoever needs more has to be signed in; see `takesMuch`.
    bodyLimit: 256 * 1024,
    // Milliseconds; the app gives up an upload after half of it.
    requestTimeout: 120_000,
    // As in bodies: PostgreSQL has no such character.
    rewriteUrl: ({ url = '/' }) => url.replaceAll('%00', ''),
    // Anybody can send the headers in which proxies name their callers.
    trustProxy: options.trustedProxies ?? false,
  });
  if (options.onRoute) app.addHook('onRoute', options.onRoute);
  app.addHook('onClose', () => database.destroy());
  const threads = new AnswerThreads(options);
  app.addHook('onClose', () => threads.close());
  app.setErrorHandler(async (error, request, reply) => {
    if (!(error instanceof TooMuchAtOnce)) return answerFailure(error, request, reply);
    try {
      const { userId } = await requireSession(database, request);
      return await threads.answer(userId, request, reply);
    } catch (failure) {
      return answerFailure(failure, request, reply);
    }
  });
  app.setValidatorCompiler(checkWithZod);
  app.addHook('onRequest', securityHeaders);
  // Years of records shrink to a tenth; better methods would keep a phone waiting for the server.
  app.register(compress, {
    encodings: ['gzip'],
    globalDecompression: false,
    // Each chunk waits for the main thread: a long answer's pieces are to fit into one.
    zlibOptions: { chunkSize: 64 * 1024 },
  });
  const context: SignInContext = {
    database,
    policies: options.policyVersions ?? {},
    sendMail,
    mailSender: options.smtpUrl && senderOf(options.smtpUrl, options.mailFrom),
    publicUrl: () => options.publicUrl ?? app.listeningOrigin,
    secretKey,
  };
  app.register(async (api: Api) => addApi(api, context, options), { prefix: '/api' });
  return { app, context };
}

const otherKey =
  'This database was written with another SECRET_KEY: codes of authenticator apps are refused. ' +
  'Where none was set, the former one stands in secret.key in the data folder.';

/** A running server. It keeps nothing that a second one on the same database would miss. */
export async function createServer(options: ServerOptions): Promise<Server> {
  const database = await openDatabase(options);
  await noteStart(database);
  const secretKey = readSecretKey(options.dataDir, options.secretKey);
  if (!(await isKeyOf(database, secretKey))) logger.warn(otherKey);
  const hasOutbox = !options.smtpUrl && isForOneself(options);
  const sendMail = chooseSender(options, database, hasOutbox);
  const { app, context } = buildApp(options, { database, secretKey, sendMail });
  scheduleReadinessMails(app, database, sendMail);
  scheduleMapEnds(app, database);
  scheduleParentsLinks(app, context);
  const outboxPath = hasOutbox ? addOutbox(app, database, secretKey) : null;
  if (options.androidFingerprints) addAppLinks(app, options.androidFingerprints);
  if (options.clientDir) addBrowserClient(app, options.clientDir);

  try {
    const url = await app.listen({ host: options.host, port: options.port });
    const outboxUrl = outboxPath && url + outboxPath;
    return { url, outboxUrl, database, sendMail, close: () => closeInTime(app) };
  } catch (error) {
    await app.close();
    throw error;
  }
}

const CLOSING_MS = 5000;

/** Whoever doesn't read an answer to its end must not keep the server from stopping. */
async function closeInTime(app: FastifyInstance): Promise<void> {
  const limit = setTimeout(() => app.server.closeAllConnections(), CLOSING_MS);
  await app.close().finally(() => clearTimeout(limit));
}
